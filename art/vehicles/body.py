"""The bare body of a car from its measures. x is left, -y ahead, z up; only the left half is made."""
import math
from dataclasses import replace
import numpy as np
from lib.fields import profile
from vehicles.carving import AROUND, BACK, FRONT, SIDE, THROUGH, cut
from vehicles.curves import FAR, MID, NEAR, arc, between, line, rectangle, shrunk
from vehicles.forms import box, coloured, flat, inside_of, sheet, tube
from vehicles.paintwork import Paintwork
from vehicles.shell import Row, Shell

WELL_DEPTH = 0.36  # of a wheel well, from the flank


class Body(Paintwork):
    """A model states its measures as attributes of its class. Those without a value here must be given."""

    side: float  # half its width
    nose: tuple  # End
    tail: tuple
    rows: list  # of Row, from the sill to the shoulder
    waist: list  # (y, height) of bonnet, shoulder and boot
    crown = 0.045  # by which they are higher in the middle
    softness = 0.16  # metres over which the waist bends
    fineness = 1  # a body that swoops needs more edges along it
    sill = 0.20

    axle, track, radius = 1.35, 0.76, 0.33  # half the wheelbase, half the track, of a tyre
    arch_gap, flare, arch_colour, square_arches = 0.055, 0.018, 'Paint', False

    screen: tuple  # End: the foot of the windscreen
    rear: tuple  # End: the foot of the rear window
    roof: float  # its height; None: an open car
    rake = 0.70, 0.52  # how far the roof begins behind the one and ends before the other
    lean, roof_edge, roof_arch = 0.17, 0.075, 0.03
    cabin_colour, window_frame = 'Paint', 'seal'
    window_levels = 0.12, 0.85  # of the cabin's height
    rear_window = 0.20, 0.84, 0.17  # its levels, and metres of metal beside it
    last_pillar = 0.22  # its width
    lining_detail = MID
    side_windows: list  # from and to which y each reaches

    def __init__(self, detail):
        super().__init__(replace(detail, span=detail.span / self.fineness))
        self.height = profile(self.waist, self.softness)
        self.hull = Shell(self.side, self.nose, self.tail, self.rows, self.bottom, self.top)
        self.shells = [self.hull]  # all that need a floor
        self.cabin = self.shape_cabin()
        self.lower = [self.hull.skin(self.detail, 'Paint')]
        self.fixed = []

    # ---------- shapes ----------
    def top(self, x, y):
        return self.height(y) + self.crown * (1 - (x / self.side) ** 2)

    def bottom(self, x, y):
        """It rises beyond the wheels, or the car would catch on ramps."""
        return self.sill + 0.10 * np.clip(np.abs(y) - self.axle, 0, None) ** 2 + 0 * x

    def shape_cabin(self):
        if self.roof is None:
            return None
        (front, back), side = self.rake, self.side - self.rows[-1].side - 0.025
        start, end = self.screen.y + front, self.rear.y - back
        rows = [Row(0, 0, 0, 0), Row(0.5, self.lean * 0.42, front * 0.45, back * 0.45, 0.25), Row(1, self.lean, front, back, self.roof_edge)]

        def roof(x, y):
            return self.roof - 0.045 * (x / (side - self.lean)) ** 2 - self.roof_arch * ((2 * y - start - end) / (end - start)) ** 2

        return Shell(side, self.screen, self.rear, rows, lambda x, y: self.top(x, y) - 0.025, roof)

    def flank_at(self, y, z):
        return self.hull.flank_at(y, z)

    # ---------- wheel arches and underside ----------
    def arch(self):
        """Round a hub, from the front to the back."""
        reach, low = self.radius + self.arch_gap, self.sill - self.radius
        if self.square_arches:
            corners = [(-reach * 1.12, low, 0), (-reach * 0.66, reach, 0.1), (reach * 0.66, reach, 0.1), (reach * 1.12, low, 0)]
            return line(corners, self.detail.error)
        below = math.asin(low / reach)
        path = arc((14, 6, 3)[self.detail.level], math.pi - below, below)
        path.places, path.ways = path.places * reach, -path.ways
        return path

    def cut_arches(self):
        arch, reach, wall = self.arch(), self.radius + self.arch_gap, self.side - WELL_DEPTH
        for y in (-self.axle, self.axle):
            hub = np.array([y, self.radius])
            opening = np.vstack([arch.distinct() * 1.02 + hub, (y + reach, -1), (y - reach, -1)])
            if self.detail == FAR:
                self.stamp(SIDE, opening, 'trim', until=FAR)
                continue
            self.lower = cut(self.lower, SIDE, opening)[1]

            def place(path, lip, hub=hub):
                # Below the hub the lip grows only sideways, and so ends at the sill.
                y, z = (hub + path + np.maximum(path, (-9, 0)) * lip[:, :1] / reach).T
                return np.column_stack([self.flank_at(y, z) + lip[:, 1], y, z])

            lip = [(0, self.flare, 0), (0.04, self.flare, 0.02), (0.085, -0.10, 0)]
            self.fixed += [
                sheet(place, arch, line([(0, -WELL_DEPTH, 0), lip[0]], 1), 'trim'),
                sheet(place, arch, line(lip, self.detail.error), self.arch_colour),
                flat([(wall, *point) for point in arch.distinct() + hub], (1, 0, 0), 'trim')]

    def close_underside(self, pan):
        """pan: the cabin's floor as width, front, back and height; it may hang below the sills."""
        floor, reach = [shell.floor(self.detail, 'trim') for shell in self.shells], self.radius + self.arch_gap
        if self.detail != FAR:
            wide, front, back, low = pan
            wells = [rectangle(self.side - WELL_DEPTH, 2, y - reach, y + reach) for y in (-self.axle, self.axle)]
            floor = cut(floor, THROUGH, wells)[1]
            if low < self.sill:
                floor = cut(floor, THROUGH, rectangle(-1, wide, front, back))[1]
                tray = box((wide / 2, (front + back) / 2, (low + self.sill) / 2), (wide, back - front, self.sill - low + 0.02), 'trim')[0]
                normals = tray.normals[tray.triangles[:, 0]]
                floor.append(tray.only(tray.triangles[(normals[:, 2] < 0.5) & (normals[:, 0] > -0.5)]))
        self.fixed += floor
        if self.detail == NEAR:
            for y in (-self.axle, self.axle):
                self.fixed += tube([(0, y, self.radius), (self.track, y, self.radius)], 0.055, 'brake', MID)

    # ---------- windows ----------
    def side_opening(self, low, high, pillar, last_pillar):
        """All side windows as one outline, between two levels of the cabin. pillar: the width of the first one."""
        cabin = self.cabin
        pillar = self.screen.round * 0.5 + pillar * math.hypot(1, self.rake[0] / (self.roof - float(self.height(0))))
        ys = np.linspace(cabin.nose.y + cabin.nose.bow + pillar, cabin.tail.y - cabin.tail.bow - last_pillar, 4 if self.detail == NEAR else 2)
        plan = np.column_stack([cabin.width_at(ys), ys])
        return np.vstack([cabin.at(plan[[0, -1]], low), cabin.at(plan, high)[::-1]])[:, 1:]

    def end_window(self, end, low, high, pillar):
        """Windscreen or rear window, seen from before it."""
        plan = self.cabin.plan(NEAR).distinct()[:: 1 if end is self.screen else -1]
        plan = plan[: np.argmax(plan[:, 0] > self.cabin.side - end.taper - pillar) + 1]
        xs = np.linspace(0, self.cabin.side - end.taper - pillar, 2 if self.detail == FAR else 3)
        places = np.column_stack([xs, np.interp(xs, *plan.T)])
        half = np.vstack([self.cabin.at(places, low), self.cabin.at(places, high)[::-1]])[:, ::2]
        return np.vstack([half, (-0.2, half[-1, 1]), (-0.2, half[0, 1])])

    def windows(self):
        """For each opening its view, its outline and those of its panes."""
        low, high = self.window_levels
        sides = self.side_opening(low, high, 0.062, self.last_pillar)
        sides = between(sides, self.side_windows[0][0], self.side_windows[-1][1])
        ends = [(FRONT, self.end_window(self.screen, low + 0.01, high + 0.03, self.screen.round * 0.45))]
        if self.rear_window:
            ends.append((BACK, self.end_window(self.rear, *self.rear_window)))
        panes = [between(shrunk(sides, 0.016), *reach) for reach in self.side_windows]
        return [(AROUND, sides, panes)] + [(view, outline, [shrunk(outline, 0.014)]) for view, outline in ends]

    def lining(self):
        return [self.cabin.skin(self.lining_detail, 'stone')]

    def glaze(self):
        self.upper = [self.cabin.skin(self.detail, self.cabin_colour)]
        lining = self.lining() if self.detail == NEAR else []
        for view, opening, panes in self.windows():
            if self.detail == FAR:
                self.stamp(view, opening, 'pane', on=self.upper, until=FAR)
                continue
            if self.detail == NEAR:
                frame, self.upper = cut(self.upper, view, self.soft(opening, 0.05))
                glass, frame = cut(frame, view, [self.soft(pane, 0.036) for pane in panes])
            else:
                (glass, self.upper), frame = cut(self.upper, view, panes), []
            self.flank += [coloured(piece, self.window_frame) for piece in frame] + [coloured(piece, 'Glass') for piece in glass]
            lining = cut(lining, view, panes)[1]
        self.flank += [inside_of(piece, 'stone', 0.012) for piece in lining]
