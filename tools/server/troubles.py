"""What can go wrong between the game and its server. The server makes it happen when it is told to."""
import json
import random
import time
from dataclasses import dataclass, field


@dataclass
class Answer:
    status: int = 200
    code: str = 'S0000'
    body: dict = field(default_factory=dict)
    headers: dict = field(default_factory=dict)
    # What is sent in place of the body's JSON.
    raw: bytes | None = None
    # The connection ends after so many bytes.
    cut: int | None = None

    def text(self):
        return json.dumps(self.body).encode() if self.raw is None else self.raw


def progress(**change):
    """A progress that takes the place of the player's, with something wrong in it."""
    state = {'inventoryVersion': 9999, 'coin': 1, 'money': 1, 'xp': 1, 'energy': 1, 'level': 2, 'episodeId': 'ep01_ny'}
    return lambda answer: Answer(code='E0480', body={'gameStateModel': {**state, **change}})


KINDS = {
    '401': lambda answer: Answer(401, 'E0401'),
    '403': lambda answer: Answer(403, 'E0403'),
    '500': lambda answer: Answer(500, ''),
    'empty': lambda answer: Answer(200, answer.code, raw=b''),
    'html': lambda answer: Answer(200, '', raw=b'<html><body>Welcome to the station! Please accept our terms.</body></html>'),
    'cut': lambda answer: Answer(answer.status, answer.code, answer.body, answer.headers, cut=max(len(answer.text()) // 2, 1)),
    'half': lambda answer: Answer(answer.status, answer.code, raw=answer.text()[:len(answer.text()) // 2] or b'{'),
    'nonsense': lambda answer: Answer(200, answer.code, {key: ['soup'] for key in answer.body}),
    'level': progress(level=-1),
    'episode': progress(episodeId='../x'),
    'coins': progress(coin=None),
    'newer': progress(episodeId='ep99_moon'),
}


class Troubles:
    """Nothing is wrong at first."""

    def __init__(self, seed):
        self.random = random.Random(seed)
        self.delay, self.kind, self.endpoint, self.one_in = 0, None, None, 1

    def set(self, kind, endpoint, one_in):
        if kind not in KINDS and kind is not None:
            raise ValueError(f'There is no trouble {kind}, only: ' + ', '.join(KINDS))
        self.kind, self.endpoint, self.one_in = kind, endpoint, one_in

    def strikes(self, endpoint):
        return self.kind is not None and self.endpoint in (None, endpoint) and self.random.randrange(self.one_in) == 0

    def wait(self):
        time.sleep(self.delay)

    def spoil(self, answer):
        return KINDS[self.kind](answer)
