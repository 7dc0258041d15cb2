"""A ball with a seat in it. The shell rolls, a weight keeps the seat level, and both halves roll apart to let somebody in."""
import numpy as np
from vehicles import interior
from vehicles.curves import FAR, MID, NEAR, Line
from vehicles.forms import UP, box, hewn, inside_of, lathe, piece_of, placed, pointing, sheet, tube, turn
from vehicles.machine import Machine

RADIUS = 1.2
CENTRE = np.array([0, 0, RADIUS])
TREAD, RIB, CAP = 68, 10, 36  # degrees from the axle: where the tyre begins, half a rib round it, and the pane at the end


def patch(outer, inner, start, end, radius, colour, steps):
    """Of a ball, between two angles from its axle and two round it. steps: longest, in degrees."""
    lines = [np.radians(np.linspace(a, b, max(2, round(abs(b - a) / steps) + 1)))[:, None] for a, b in ((inner, outer), (start, end))]

    def place(away, around):
        out = np.maximum(np.sin(away[:, 0]), 1e-6) * radius
        return CENTRE + np.column_stack([np.cos(away[:, 0]) * radius, out * np.cos(around[:, 0]), out * np.sin(around[:, 0])])

    return sheet(place, *(Line(angles, np.ones_like(angles)) for angles in lines), colour)


class Roller(Machine):
    paints = 'E0658F', 'F6EFE0'
    seat = np.array([0, 0.14, 0.50])
    upholstery = 'cream'
    cold = 0.5, 0.8, 0.6, 0.5
    panes = 8

    def build(self):
        self.bevel = 0.03 if self.detail == NEAR else 0
        self.steps = (9, 18, 36)[self.detail.level]
        self.part('Shell', CENTRE, placed([lathe([(0.01, 0), (0, 0.01)], 3, 'trim')], CENTRE))
        self.parts_on_both_sides('Shell.', CENTRE, self.half(), 'Shell')
        self.frame()
        self.spot('SeatL', self.seat)
        self.spot('StandL', (0.35, -1.75, 0))  # between the halves when they are open
        self.spot('Engine', (0, 0.55, 0.75))

    def half(self):
        """Panes between ribs, with a tyre round the middle."""
        steps, pieces = self.steps, []
        ring = lambda inner, outer, radius, colour: patch(outer, inner, 0, 360, radius, colour, steps)
        if self.detail == FAR:
            return [ring(0, CAP, RADIUS - 0.02, 'pane'), ring(CAP, TREAD, RADIUS - 0.02, 'Paint'), ring(TREAD, 90, RADIUS, 'tyre')]
        shell, thick = RADIUS - 0.035, 0.05
        metal = [ring(CAP, CAP + 6, shell, 'SecondPaint'), ring(TREAD - 5, TREAD, shell, 'SecondPaint')]
        each = 360 / self.panes
        for i in range(self.panes):
            middle = (i + 0.5) * each
            metal.append(patch(TREAD - 5, CAP + 6, middle - RIB, middle + RIB, shell, 'Paint', steps))
            pieces.append(patch(TREAD - 5, CAP + 6, middle + RIB, middle + each - RIB, shell - 0.015, 'Glass', steps))
        tyre = [ring(TREAD, 90, shell, 'tyre')]
        pieces += metal + tyre + [ring(0, CAP, shell, 'Glass')] + [inside_of(piece, 'stone' if piece in metal else 'trim', thick) for piece in metal + tyre]
        lip = np.radians(np.linspace(0, 360, 360 // steps + 1))
        # The edge along which the halves meet.
        edge = [CENTRE + (0, r * np.cos(a), r * np.sin(a)) for a in lip for r in (shell, shell - thick)]
        pieces.append(self.seam_ring(edge))
        if self.detail == NEAR:
            for i in range(30):
                block = patch(87, TREAD + 3 + 6 * (i % 2), 12 * i + 2, 12 * i + 10, RADIUS, 'tyre', 20)
                foot = [(corner - CENTRE) * (shell / RADIUS) + CENTRE for corner in block.points]
                pieces += hewn([*block.points[[0, 1, -2, -1]], *np.array(foot)[[0, 1, -2, -1]]], 'tyre', 0)
        return pieces

    def seam_ring(self, edge):
        first = np.arange(0, len(edge) - 2, 2)
        triangles = np.concatenate([np.stack([first, first + 1, first + 3], 1), np.stack([first, first + 3, first + 2], 1)])
        return piece_of(edge, triangles, np.tile((-1.0, 0, 0), (len(edge), 1)), 'brass')

    def frame(self):
        """A hoop round the driver, a floor, and a brass bob that knows where down is."""
        ring = [CENTRE + (0, 0.99 * np.cos(a), 0.99 * np.sin(a)) for a in np.linspace(0, 2 * np.pi, (21, 11, 7)[self.detail.level])]
        self.single += tube(ring, 0.035, 'steel', MID if self.detail == NEAR else self.detail, bend=0)
        floor = self.seat[2] + interior.SOLES
        deck = [(x, y, z) for x, y in ((0.30, -0.70), (0.52, -0.30), (0.52, 0.42), (0.30, 0.66)) for z in (floor, floor - 0.06)]
        self.single += hewn([(side * x, y, z) for x, y, z in deck for side in (1, -1)], 'steel', self.bevel * 0.5)
        back = box(self.seat + (0, 0.27, 0.58), (0.48, 0.12, 0.62), self.upholstery, self.bevel, lean=12, taper=0.12)
        self.single += back + box(self.seat + (0, -0.02, 0.20), (0.48, 0.50, 0.20), self.upholstery, self.bevel)
        if self.detail == FAR:
            return
        self.single += tube([(0, 0.3, floor), (0, 0.75, 0.80), (0, 0.95, 0.95)], 0.03, 'steel', MID)
        self.single += placed([lathe([(0, -0.16), (0.15, 0.0), (0.13, 0.09), (0.05, 0.13), (0.03, 0.2)], 10 if self.detail == NEAR else 6, 'brass')], (0, 0, 0.30), pointing(UP))
        hand = self.seat + (0.30, -0.34, 0.62)
        self.fixed += tube([(0.34, -0.05, floor), (0.34, -0.32, floor + 0.28), hand - (0, 0, 0.05)], 0.02, 'steel', MID) + box(hand, (0.05, 0.05, 0.13), 'rubber')
        self.point('Hand', hand)
        lamp = np.array([0.0, -0.93, 0.84])
        self.single += placed([lathe([(0, -0.12), (0.09, -0.05), (0.10, 0.02)], 10, 'brass'), lathe([(0.092, 0.02), (0, 0.045)], 10, 'headlight')], lamp, pointing((0, -1, 0)))
        self.spot('HeadLight', lamp + (0, -0.06, 0))
        # One dial too many.
        for x in (-0.16, 0.0, 0.16):
            self.single += placed([lathe([(0.065, -0.05), (0.065, 0.01)], 8, 'brass'), lathe([(0.058, 0.008), (0, 0.008)], 8, 'dial')], (x, -0.72, 1.02 + 0.04 * (x == 0)), pointing((0, 1, 0.35)))
        self.single += tube([(-0.2, -0.74, 0.97), (0.2, -0.74, 0.97)], 0.02, 'steel', MID) + tube([(0, -0.74, 0.97), (0, -0.86, 0.72)], 0.02, 'steel', MID)

    # ---------- as a wreck ----------
    def torn(self, name, part):
        """One half lies open, the other still holds."""
        if name == 'ShellL':
            return placed(part.pieces, (RADIUS * np.radians(52), 0, 0), turn((0, 1, 0), 52), CENTRE)
        return part.pieces
