"""Houses put together from painted walls and plain blocks. The front looks along -y."""
from lib.blocks import block, wall
from lib.mesh import painted
from lib.model import Model
from city.wall import Wall

BAY, FLOOR = 3.2, 3.2


def brick_wall():
    tile = Wall(4 * BAY, 4 * FLOOR, 'A9543F')
    tile.bricks()
    tile.weather(0.05, 0.8)
    for floor in range(4):
        for bay in range(4):
            tile.window(bay * BAY + 0.95, floor * FLOOR + 0.85, 1.3, 1.75, lintel='D9CFBE')
        tile.fill(0, floor * FLOOR, 4 * BAY, floor * FLOOR + 0.16, 'C4B6A2', 0.03)
    return tile


def brick_flats(folder, bays=6, depth=4, floors=5):
    """Five storeys of brick with a stone cornice."""
    model = Model('brick_flats', Brick=brick_wall().save(folder, 'brick'))
    side, back, top = bays * BAY / 2, depth * BAY, floors * FLOOR
    corners = [(-side, 0), (side, 0), (side, back), (-side, back)]
    walls = [wall(a, b, 0, top, 'Brick', (4 * BAY, 4 * FLOOR)) for a, b in zip(corners, corners[1:] + corners[:1])]
    stone = block((-side - 0.35, -0.35, top), (side + 0.35, back + 0.35, top + 0.35), 'kerb')
    stone += block((-side - 0.05, -0.05, top + 0.35), (side + 0.05, 0.25, top + 1.0), 'kerb', 'u')
    for x in range(0, bays + 1, 2):
        stone += block((x * BAY - side - 0.22, -0.14, 0), (x * BAY - side + 0.22, 0, top), 'kerb', 'bu')
    roof = block((-side, 0, top + 0.2), (side, back, top + 0.38), 'roof_tar', 'u')
    model.add('Body', [painted(walls + stone + roof, rays=24, reach=1.5, ground=60), painted(walls + roof, rays=8, ground=60)])
    model.save(folder)
