"""What the server hands out to everybody: bundles, levels, settings and a few pages."""
import io
import json
import os
import pathlib
import re
import subprocess
import zipfile

PAGES = {
    'online': '',
    'help': 'Simmer: help. This page belongs to a server for developers.',
    'privacy': 'Simmer: privacy. This server keeps what the game sends in a folder of this machine, and tells nobody.',
    'terms': 'Simmer: terms. Have fun.',
}


class Shelf:
    def __init__(self, folder, bundles, key):
        self.folder, self.bundles, self.key = folder, bundles, key
        (folder / 'levels').mkdir(exist_ok=True)
        settings = folder / 'configuration.json'
        if not settings.exists():
            settings.write_text(json.dumps({'configuration': [
                {'key': key, 'minBuildNo': 0, 'maxBuildNo': 0, 'value_type': 'number', 'value': 0}
                for key in ('max_level', 'max_episode_index')]}, indent=4))

    def find(self, path, headers):
        """Returns None if there is no such page or file."""
        if path in PAGES:
            return PAGES[path].encode()
        if path == 'qv/prod/android.json':
            return self.encrypt(self.folder / 'configuration.json')
        if path == 'api/v1/levels-ext/TESTING/download':
            return self.pack(self.folder / 'levels')
        file = self.bundles / pathlib.PurePosixPath(path).name
        # Path.is_file() throws if the name is too long.
        return file.read_bytes() if path == f'bundles/{file.name}' and os.path.isfile(file) else None

    def encrypt(self, file):
        key, start = self.key
        return subprocess.run(['openssl', 'enc', '-aes-256-cbc', '-base64', '-K', key.hex(), '-iv', start.hex(), '-in', file],
                              check=True, capture_output=True).stdout

    @staticmethod
    def pack(folder):
        packed = io.BytesIO()
        with zipfile.ZipFile(packed, 'w', zipfile.ZIP_DEFLATED) as archive:
            for file in sorted(folder.iterdir()):
                # The game takes no others.
                if re.fullmatch(r'\w+\.(tmj|json)', file.name, re.ASCII):
                    archive.write(file, file.name)
        return packed.getvalue()
