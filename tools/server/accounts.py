"""What the server knows of its players. It is kept in a database of its own."""
import hashlib
import json
import re
import secrets
import sqlite3
import threading
import time
import uuid
from dataclasses import dataclass

TOKEN_LIFE = 24 * 60 * 60
GUID = re.compile('[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}')

TABLES = '''
    -- Neither the proofs of the devices nor the tokens are kept themselves, only what is made of them.
    create table if not exists devices (id text primary key, proof text, account text, installation integer);
    create table if not exists tokens (token text primary key, device text, expires real);
    -- The writer is the installation of the game that the progress came from last. Each part of it has an age: the
    -- version of the progress with which it came.
    create table if not exists accounts (id text primary key, progress text, ages text, version integer, writer text);
    create table if not exists liveops (account text, name text, details text, primary key (account, name));
    create table if not exists commands (id integer primary key, account text, type integer, params text, status integer);
    create table if not exists purchases (id text primary key, account text, consumed text);
'''


def digest(text):
    return hashlib.sha256(text.encode()).hexdigest()


@dataclass
class Player:
    """Who sends a request: a device, and the account that it belongs to."""
    device: str
    account: str
    # Changes when the game on the device has lost its data.
    installation: str


class Refused(Exception):
    """The server doesn't do what is asked. It says so with a status and a code."""

    def __init__(self, status, code):
        super().__init__(code)
        self.status, self.code = status, code


class Behind(Exception):
    """Raised when a device sends a progress that is behind the stored one."""


class Accounts:
    def __init__(self, file):
        self.lock = threading.RLock()
        # Installations that were told to replace their progress with the stored one.
        self.behind = set()
        self.database = sqlite3.connect(file, check_same_thread=False, isolation_level=None)
        self.database.execute('pragma journal_mode = wal')
        self.database.executescript(TABLES)

    def ask(self, question, *values):
        with self.lock:
            return self.database.execute(question, values).fetchall()

    def log_in(self, device, proof, claimed, now):
        """Logs a device in and returns its account and a token. A new device always gets a new account, even
        if it names an existing one."""
        with self.lock:
            known = self.ask('select proof, account, installation from devices where id = ?', digest(device))
            if known and known[0][0] != digest(proof):
                raise Refused(401, 'E0401')
            if known and known[0][1] is None:
                # A game that still names its old account hasn't heard that it is detached: answers get lost.
                if self.ask('select 1 from accounts where id = ?', claimed):
                    raise Refused(200, 'E0205')
                known = []
            _, account, installation = known[0] if known else (None, claimed, 0)
            # Files are named after accounts, so only a name that games make will do.
            if not known and (not GUID.fullmatch(claimed) or self.ask('select 1 from accounts where id = ?', claimed)):
                account = str(uuid.uuid4())
            # A game that doesn't name its account has lost its data and counts as a new installation.
            installation += claimed != account
            self.ask('insert or replace into devices values (?, ?, ?, ?)', digest(device), digest(proof), account, installation)
            self.ask('insert or ignore into accounts (id, version) values (?, 0)', account)
            token = secrets.token_urlsafe(32)
            self.ask('insert into tokens values (?, ?, ?)', digest(token), digest(device), now + TOKEN_LIFE)
            return account, token

    def find_player(self, token, account, device, proof, now):
        """A token counts for its own device and account only. Not all requests name their device."""
        found = self.ask('select id, account, installation, proof from tokens join devices on device = id'
                         ' where token = ? and expires > ?', digest(token), now)
        if not found or found[0][1] != account or (device and (digest(device), digest(proof)) != (found[0][0], found[0][3])):
            raise Refused(403, 'E0403')
        return Player(found[0][0], account, f'{found[0][0]} {found[0][2]}')

    def progress(self, account):
        found = self.ask('select progress from accounts where id = ?', account)
        return json.loads(found[0][0]) if found and found[0][0] else None

    def await_whole(self, player):
        """Waits up to a second until a new installation has sent its whole progress, which may arrive after
        its first changes."""
        for _ in range(20):
            (writer,), = self.ask('select writer from accounts where id = ?', player.account)
            if writer in (None, player.installation) or player.installation in self.behind:
                return
            time.sleep(0.05)

    def take(self, player, news, version, whole):
        """Takes over what a device tells of the progress, all of it or a part."""
        if not whole:
            self.await_whole(player)
        with self.lock:
            found, = self.ask('select progress, ages, version, writer from accounts where id = ?', player.account)
            progress, ages = (json.loads(text or '{}') for text in found[:2])
            known, writer = found[2:]
            if writer != player.installation:
                if writer:
                    self.compare(player, news, (progress['level'], known), version, whole)
                elif not whole:
                    # Ignore the change: the whole progress is still to come and contains it.
                    return
                # Nothing of the other one may stay.
                progress, ages, known = {}, {}, 0
            if news.get('episodeId', progress.get('episodeId')) != progress.get('episodeId'):
                progress.pop('episodeData', None)
            # Requests can arrive out of order, so only take values that are at least as new as the stored
            # ones.
            news = {key: value for key, value in news.items() if version >= ages.get(key, 0)}
            ages.update(dict.fromkeys(news, version))
            known = max(known, version)
            progress = {**progress, **news, 'inventoryVersion': known}
            self.behind.discard(player.installation)
            self.ask('update accounts set progress = ?, ages = ?, version = ?, writer = ? where id = ?', json.dumps(progress),
                     json.dumps(ages), known, player.installation, player.account)

    def compare(self, player, news, known, version, whole):
        """Raises Behind if the stored progress of another device is further than the new one."""
        is_behind = (news.get('level', known[0]), version) < known
        if is_behind or (not whole and player.installation in self.behind):
            self.behind.add(player.installation)
            raise Behind
        if not whole:
            # A part would mix two progresses, so the game has to send all of it.
            raise Refused(409, 'E0410')

    def join(self, device_account, account):
        """From now on the devices of the one account play on the other one."""
        with self.lock:
            self.ask('delete from tokens where device in (select id from devices where account = ?)', device_account)
            return self.ask('update devices set account = ? where account = ? returning id', account, device_account)

    def detach(self, account):
        """The account's devices belong to nobody. They hear of it when they log in."""
        with self.lock:
            self.ask('delete from tokens where device in (select id from devices where account = ?)', account)
            return self.ask('update devices set account = null where account = ? returning id', account)

    def liveops(self, account):
        return [{'name': name, 'details': details}
                for name, details in self.ask('select name, details from liveops where account = ?', account)]

    def save_liveop(self, player, name, details):
        """Stores the record of a live event, unless a newer one is stored or the record belongs to another
        progress."""
        def age(text):
            record = json.loads(text)
            return int(record.get('ep_index', 0)), int(record.get('sync_count', 0))
        new = age(details)
        self.await_whole(player)
        with self.lock:
            (writer,), = self.ask('select writer from accounts where id = ?', player.account)
            known = self.ask('select details from liveops where account = ? and name = ?', player.account, name)
            if writer in (None, player.installation) and (not known or new >= age(known[0][0])):
                self.ask('insert or replace into liveops values (?, ?, ?)', player.account, name, details)

    def push(self, account, command, params):
        """The command goes to the account, or to all of them, with each answer until the game has reported it."""
        accounts = self.ask('select id from accounts where ? in (id, "")', account or '')
        for found, in accounts:
            self.ask('insert into commands (account, type, params) values (?, ?, ?)', found, command, json.dumps(params))
        return len(accounts)

    def commands(self, account):
        return self.ask('select id, type, params from commands where account = ? and status is null', account)

    def report(self, account, executed):
        for command in executed:
            self.ask('update commands set status = ? where id = ? and account = ?', command['status'], command['id'], account)
