"""mood smile|laugh|sad|surprised: gives a person of the picture set another mouth."""
import re

# Around the middle of the mouth.
MOUTHS = {
    'smile': '''
        <path fill="#88024e" d="M-1.6-.1q1.6.75 3.2 0c.25-.1.45.15.3.4-.4.8-1.05 1.35-1.9 1.35s-1.5-.55-1.9-1.35c-.15-.25.05-.5.3-.4z"/>''',
    'laugh': '''
        <path fill="#7d0242" d="M-2-.25q2 .7 4 0c.25 1.7-.75 2.75-2 2.75s-2.25-1.05-2-2.75z"/>
        <path fill="#fff" d="M-1.8-.17q1.8.6 3.6 0-.05.75-.35.95-1.45.4-2.9 0-.3-.2-.35-.95z"/>
        <path fill="#f4607a" d="M-1.1 2q1.1-1 2.2 0-.5.45-1.1.45t-1.1-.45z"/>''',
    'sad': '''
        <path stroke="#a8104f" stroke-width=".55" stroke-linecap="round" d="M-1.2 1q1.2-1.25 2.4 0"/>''',
    'surprised': '''
        <ellipse cy=".75" rx=".75" ry="1" fill="#7d0242"/>
        <ellipse cy="1.3" rx=".45" ry=".3" fill="#f4607a"/>''',
}


def change(drawing, mood):
    smiles = [path for path in re.finditer(r'<path\b[^>]*?/>', drawing)
              if 'fill="#' in path[0] and 'stroke="url(' in path[0] and 'stroke-width=".1"' in path[0]]
    if len(smiles) != 1:
        raise ValueError('it has no mouth that the step "mood" knows')
    smile = smiles[0]
    # It begins in its left corner and is 2.7 wide.
    x, y = map(float, re.search(r' d="M([\d.]+) ([\d.]+)', smile[0]).groups())
    mouth = f'<g transform="translate({x + 1.36:.2f} {y:.2f})">{MOUTHS[mood]}\n</g>'
    return drawing[:smile.start()] + mouth + drawing[smile.end():]
