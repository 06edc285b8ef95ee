#!/usr/bin/env python3
"""A game server for developers, for this machine only. README.md says what it can do."""
import argparse
import base64
import datetime
import json
import os
import pathlib
import secrets
import ssl
import subprocess
import sys
import threading
import time
from http.server import ThreadingHTTPServer

from accounts import Accounts
from service import Service
from shelf import Shelf
from troubles import Troubles

PROJECT = pathlib.Path(__file__).resolve().parents[2]

# What can be pushed: the number of the command and the names of its values.
COMMANDS = {
    'coin': (0, ['count']),
    'level': (1, ['level', 'overwrite']),
    'energy': (2, ['energy', 'overwrite']),
    'prelevel': (5, ['type', 'count']),
    'unlimited': (6, ['type', 'duration']),
    'limited': (7, ['type']),
    'booster': (8, ['type', 'count']),
    'logs': (9, []),
    'money': (12, ['money']),
    'xp': (13, ['xp']),
}


class GameServer(ThreadingHTTPServer):
    daemon_threads = True
    request_queue_size = 64

    def __init__(self, folder, port, bundles, seed):
        folder.mkdir(parents=True, exist_ok=True)
        super().__init__(('127.0.0.1', port), Service)
        self.folder = folder
        self.ahead = 0
        self.accounts = Accounts(folder / 'accounts.db')
        self.troubles = Troubles(seed)
        self.shelf = Shelf(folder, bundles, self.find_key())
        self.address = f'https://127.0.0.1:{self.server_port}'
        self.protect()

    def now(self):
        return time.time() + self.ahead

    def find_key(self):
        """The key and the initialization vector with which the remote configuration is encrypted. They are
        made once."""
        file = self.folder / 'configuration.key'
        if not file.exists():
            file.touch(0o600)
            file.write_bytes(secrets.token_bytes(48))
        return file.read_bytes()[:32], file.read_bytes()[32:]

    def protect(self):
        """Only the game itself trusts this certificate, since it is told to."""
        certificate, key = self.folder / 'certificate.pem', self.folder / 'certificate.key'
        if not certificate.exists():
            subprocess.run(['openssl', 'req', '-x509', '-newkey', 'ec', '-pkeyopt', 'ec_paramgen_curve:prime256v1', '-nodes', '-days',
                            '3650', '-subj', '/CN=Simmer for developers', '-addext', 'subjectAltName=IP:127.0.0.1', '-keyout', key,
                            '-out', certificate], check=True, capture_output=True)
        context = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
        context.load_cert_chain(certificate, key)
        # A client that is slow to greet holds up only its own thread.
        self.socket = context.wrap_socket(self.socket, server_side=True, do_handshake_on_connect=False)

    def handle_error(self, request, client_address):
        """Broken connections are normal and not reported."""

    def write_settings(self):
        """Writes the file that `./play --servers FILE` reads."""
        file = self.folder / 'servers.json'
        key, start = self.shelf.key
        file.touch(0o600)
        file.write_text(json.dumps({
            'GameServer': self.address,
            'ServerCertificate': str(self.folder / 'certificate.pem'),
            'ContentServer': f'{self.address}/bundles',
            'LevelServer': self.address,
            'ConnectivityCheck': f'{self.address}/online',
            'ConfigurationServer': f'{self.address}/qv/',
            'ConfigurationKey': f'{base64.b64encode(key).decode()}\n{base64.b64encode(start).decode()}',
            'PrivacyPage': f'{self.address}/privacy',
            'TermsPage': f'{self.address}/terms',
        }, indent=4))
        return file


def push(server, name, *values):
    number, names = COMMANDS[name]
    if len(values) not in (len(names), len(names) + 1):
        raise ValueError(f'push {name} {" ".join(names).upper()} [ACCOUNT]')
    return f'for {server.accounts.push("".join(values[len(names):]), number, dict(zip(names, values)))} players'


def trouble(server, kind=None, endpoint=None, one_in='1'):
    server.troubles.set(kind, None if endpoint == 'all' else endpoint, int(one_in))


def delay(server, seconds='0'):
    server.troubles.delay = float(seconds)


def clock(server, date=None):
    server.ahead = datetime.datetime.fromisoformat(date + '+00:00').timestamp() - time.time() if date else 0


def accounts(server):
    return ' '.join(account for account, in server.accounts.ask('select id from accounts order by rowid'))


def show(server, account):
    return json.dumps(server.accounts.progress(account))


def join(server, account, other):
    return f'{len(server.accounts.join(account, other))} devices'


def detach(server, account):
    return f'{len(server.accounts.detach(account))} devices'


def statuses(server):
    return json.dumps(dict(server.accounts.ask('select id, status from commands')))


def purchases(server):
    return ' '.join(purchase for purchase, in server.accounts.ask('select id from purchases order by rowid'))


def logs(server):
    return str(len(list(server.folder.glob('logs/*.zip'))))


ORDERS = {order.__name__: order for order in (push, trouble, delay, clock, accounts, show, join, detach, statuses, purchases, logs)}


def obey(server, line):
    """Each order is answered in a line."""
    name, *values = line.split()
    try:
        return ORDERS[name](server, *values) or 'done'
    except KeyError as unknown:
        return f'There is no {unknown}. See README.md.'
    except (TypeError, ValueError) as fault:
        return str(fault)


def find_bundles():
    """The folder of the downloadable bundles that were packed last."""
    folders = [PROJECT / 'build' / preset / 'content/server' for preset in ('release', 'debug')]
    return max(folders, key=lambda folder: folder.stat().st_mtime if folder.exists() else 0)


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument('--folder', type=pathlib.Path, default=PROJECT / '.cache/server', help='where it keeps everything')
    parser.add_argument('--port', type=int, default=8443, help='0 takes a free one')
    parser.add_argument('--bundles', type=pathlib.Path, default=find_bundles(), help='the ones that games download')
    parser.add_argument('--seed', type=int, help='lets troubles come in the same order again')
    parser.add_argument('--play', nargs=argparse.REMAINDER, help='starts the game beside it, with the arguments that follow')
    options = parser.parse_args()

    server = GameServer(options.folder.resolve(), options.port, options.bundles, options.seed)
    threading.Thread(target=server.serve_forever, daemon=True).start()
    print(server.address, server.write_settings(), flush=True)
    game = None
    if options.play is not None:
        game = subprocess.Popen([PROJECT / 'play', '--servers', server.folder / 'servers.json', *options.play], stdin=subprocess.DEVNULL)
        threading.Thread(target=lambda: os._exit(game.wait()), daemon=True).start()
    for line in sys.stdin:
        if line.strip():
            print(obey(server, line), flush=True)
    # There are no more orders, but the game still needs the server.
    if game:
        game.wait()


if __name__ == '__main__':
    try:
        main()
    except KeyboardInterrupt:
        print()
