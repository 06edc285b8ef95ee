"""Answers the game. Each endpoint is a function that gets the request and returns what the answer says."""
import datetime
import email
import json
import math
import re
import time
import urllib.parse
from http.server import BaseHTTPRequestHandler

from accounts import Behind, Refused
from troubles import Answer

LARGEST_BODY = 64 << 20
# The largest version that the game accepts.
LARGEST_VERSION = 1 << 60
ENDPOINTS = {}


def endpoint(path):
    def add(function):
        ENDPOINTS[path] = function
        return function
    return add


def finite(text):
    """Reads a number of JSON. Python takes NaN and Infinity for numbers, too, and makes infinity of 1e999."""
    number = float(text)
    if not math.isfinite(number):
        raise ValueError(f'{text} is no number')
    return number


def count(value, most=LARGEST_VERSION):
    if type(value) is not int or not 0 <= value <= most:
        raise ValueError(f'{value} is no count')
    return value


@endpoint('POST as/api/v1/login')
def login(server, request, player):
    device, proof = request.headers.get('zr-device-id', ''), request.headers.get('zr-authorization', '')
    if not device or not re.fullmatch('[0-9a-f]{128}', proof):
        raise Refused(401, 'E0401')
    account, token = server.accounts.log_in(device, proof, request.headers.get('zr-account-id', ''), server.now())
    return {'message': 'Welcome', 'accountId': account, 'token': token, 'tokenExpiresIn': 24 * 60 * 60}


@endpoint('POST as/api/v1/detach')
def detach(server, request, player):
    server.accounts.detach(player.account)


@endpoint('GET gsm/api/v1/load')
def load(server, request, player):
    return {'gameStateModel': server.accounts.progress(player.account)}


@endpoint('POST gsm/api/v1/save-game')
def save_game(server, request, player):
    state = request.json['gameStateModel']
    count(state['level'])
    server.accounts.take(player, {key: value for key, value in state.items() if value is not None},
                         count(state['inventoryVersion']), whole='coin' in state)


@endpoint('POST gsm/api/v1/level-start')
@endpoint('POST gsm/api/v1/level-win')
@endpoint('POST gsm/api/v1/level-lose')
def level(server, request, player):
    news = dict(request.json)
    del news['clientTime']
    if 'level' in news:
        count(news['level'])
    server.accounts.take(player, news, count(news.pop('inventoryVersion')), whole=False)


@endpoint('PUT gsm/api/v1/commands')
def commands(server, request, player):
    server.accounts.report(player.account, request.json['executedCommands'])
    return {'message': 'Thank you'}


@endpoint('GET lops/api/v1/load')
def load_liveops(server, request, player):
    return {'lops': server.accounts.liveops(player.account)}


@endpoint('POST lops/api/v1/save')
def save_liveop(server, request, player):
    server.accounts.save_liveop(player, request.json['name'], request.json['details'])


@endpoint('POST pv/api/v1/purchase/consume')
def consume(server, request, player):
    server.accounts.ask('insert or ignore into purchases values (?, ?, ?)', request.json['transactionId'], player.account,
                        request.json['consumptionTime'])


@endpoint('POST ls/api/v1/save')
def save_logs(server, request, player):
    kind = f'Content-Type: {request.headers["Content-Type"]}\r\n\r\n'
    for part in email.message_from_bytes(kind.encode() + request.body).get_payload():
        file = server.folder / 'logs' / f'{player.account}-{time.time_ns()}.zip'
        file.parent.mkdir(exist_ok=True)
        file.write_bytes(part.get_payload(decode=True))


class Service(BaseHTTPRequestHandler):
    """One connection of a game."""
    protocol_version = 'HTTP/1.1'
    timeout = 60

    def log_message(self, *_):
        """The game's own log tells enough."""

    def do_GET(self):
        self.answer()

    do_POST = do_PUT = do_GET

    def answer(self):
        try:
            address = urllib.parse.urlsplit(self.path)
            path, query = address.path.strip('/'), urllib.parse.parse_qs(address.query)
            length = count(int(self.headers.get('Content-Length') or 0))
        except ValueError as fault:
            # Nobody knows where the next request begins.
            self.close_connection = True
            return self.reply(self.refuse(fault))
        if length > LARGEST_BODY:
            self.close_connection = True
            return self.reply(Answer(413, ''))
        self.body = self.rfile.read(length)
        name = path.rsplit('/', 1)[-1]
        troubles = self.server.troubles
        # 401, 403 and 500 are answered without handling the request. All other troubles spoil the answer
        # afterwards.
        strikes = troubles.strikes(name)
        if strikes and troubles.kind in ('401', '403', '500') and f'{self.command} {path}' in ENDPOINTS:
            answer = troubles.spoil(None)
        else:
            answer = self.find_answer(path, query)
            if strikes:
                answer = troubles.spoil(answer)
        troubles.wait()
        self.reply(answer)

    def find_answer(self, path, query):
        function = ENDPOINTS.get(f'{self.command} {path}')
        if function is None:
            found = self.server.shelf.find(path, self.headers) if self.command == 'GET' else None
            return Answer(raw=found) if found is not None else Answer(404, '')
        accounts, player = self.server.accounts, None
        try:
            if function is not login:
                token = self.headers.get('authorization', '').removeprefix('Bearer ')
                player = accounts.find_player(token, query.get('accountId', [''])[0], self.headers.get('zr-device-id', ''),
                                              self.headers.get('zr-authorization', ''), self.server.now())
            is_json = self.headers.get('Content-Type') == 'application/json'
            self.json = json.loads(self.body, parse_float=finite, parse_constant=finite) if is_json and self.body else {}
            answer = Answer(body=function(self.server, self, player) or {})
        except Behind:
            answer = Answer(code='E0480', body={'gameStateModel': accounts.progress(player.account)})
        except Refused as refusal:
            return Answer(refusal.status, refusal.code)
        except Exception as fault:  # Whatever a request contains, it gets an answer.
            return self.refuse(fault)
        answer.headers['zr-time'] = datetime.datetime.fromtimestamp(self.server.now(), datetime.timezone.utc).strftime(
            '%Y-%m-%dT%H:%M:%S.%f')[:-3] + 'Z'
        if player:
            self.add_commands(answer, accounts.commands(player.account))
        return answer

    @staticmethod
    def refuse(fault):
        return Answer(400, 'E0400', {'message': f'{type(fault).__name__}: {fault}'})

    @staticmethod
    def add_commands(answer, waiting):
        if waiting:
            answer.headers['zr-commands'] = ','.join(str(kind) for _, kind, _ in waiting)
            answer.body['commands'] = [
                {'Id': number, 'MinBuildNo': 0, 'params': [{'Key': key, 'Value': value} for key, value in json.loads(params).items()]}
                for number, _, params in waiting]

    def reply(self, answer):
        text = answer.text()
        self.send_response(answer.status)
        for name, value in {'zr-code': answer.code, 'Content-Length': len(text), **answer.headers}.items():
            self.send_header(name, value)
        self.end_headers()
        self.wfile.write(text[:answer.cut])
        self.close_connection |= answer.cut is not None
