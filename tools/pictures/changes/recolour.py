"""recolour FROM TO TURN [SATURATION [LIGHT]]

Turns the hues that lie between FROM and TO by TURN, all in degrees, and multiplies their saturation and lightness.
Greys stay as they are.
"""
import colorsys
import re


def change(drawing, *numbers):
    first, last, turn, saturation, light = [float(number) for number in numbers] + [1.0] * (5 - len(numbers))

    def recolour(match):
        digits = match[1] if len(match[1]) == 6 else ''.join(2 * digit for digit in match[1])
        channels = [int(digits[i:i + 2], 16) / 255 for i in (0, 2, 4)]
        hue, lightness, strength = colorsys.rgb_to_hls(*channels)
        if strength < 0.04 or not first <= (hue * 360 - first) % 360 + first <= last:
            return match[0]
        channels = colorsys.hls_to_rgb((hue + turn / 360) % 1, min(1, lightness * light), min(1, strength * saturation))
        return '#' + ''.join(f'{round(255 * channel):02x}' for channel in channels)

    return re.sub(r'#([0-9a-fA-F]{6}|[0-9a-fA-F]{3})(?![0-9a-fA-F])', recolour, drawing)
