/*
 * Adds gates and a gutter to one wall of a shed. Trim asks HouseWall where gates belong, and
 * AddGate builds each from flat panels and blocks, measured in metres along the wall, upwards and
 * outwards. Colours and states come from the seeds of building and wall, not from a random draw,
 * so they are the same each time.
 */
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Models the gates of a shed: roller doors under a lamp and a small roof, with posts that keep the lorries off, and its gutters.</summary>
internal readonly struct GateTrimmer(Trimming house, HouseWall wall)
{
    private const float Half = 2.1f, High = 3.5f, Frame = 0.22f;

    private static readonly PaintColour Dark = PaintColour.Parse("#22262a");
    private static readonly PaintColour[] Doors = [Paints.ShipGreen, PaintColour.Parse("#3f6f94"), Paints.Zinc, PaintColour.Parse("#e6dcc4")];

    private readonly WallShapes shapes = new(house.Sketch, wall.Frame);

    public void Trim()
    {
        // Starts at 1 because a gate straddles the partition to the left of its room, and room 0
        // has only the corner there. Gates are at least four rooms apart.
        for (int room = 1; room < wall.Rooms; room++)
            if (wall.HasGateAt(room)) AddGate(room * wall.RoomWidth, wall.Lot / 3 + room);
        if (!wall.Building.Gables[wall.Index] && wall.Building.HasEaves) AddGutter();
    }

    private void AddGate(float middle, int lot)
    {
        const float front = 0.12f, slat = 0.35f;
        float floor = wall.PavementAt(middle), left = middle - Half, right = middle + Half, top = floor + High;
        // Some stand half open, and behind them it is dark.
        float hem = floor + (lot % 3 == 0 ? 1.7f : 0.04f);
        var door = Doors[wall.Building.Seed % Doors.Length];
        shapes.Panel(left, right, floor, hem, front / 2, Dark);
        // The last slat is cut off at the top: a closed door of 3.46 m takes ten, the last 0.31 m
        // high. Adding 0.5 before the cast rounds the index, so that small float errors can't
        // upset the alternating shades.
        for (float low = hem; low < top; low += slat)
            shapes.Panel(left, right, low, Math.Min(low + slat, top), front + 0.01f, (int)((low - hem) / slat + 0.5f) % 2 == 0 ? door : door.Darker(0.86f));
        shapes.Block(left - Frame, left, floor, top, 0, 2 * front, Paints.Iron);
        shapes.Block(right, right + Frame, floor, top, 0, 2 * front, Paints.Iron);
        shapes.Block(left - Frame, right + Frame, top, top + 0.45f, 0, 0.45f, Paints.Iron);
        new SignText($"{lot % 9 + 1}", 0.95f, Paints.White).Write(house.Sketch, wall.Frame.At(middle, top - 0.8f, front + 0.05f), wall.Frame.Normal);
        // Posts stand just outside the frame, 0.2 to 0.5 m before the wall, and are 1.12 m high.
        foreach (float at in (ReadOnlySpan<float>)[left - Frame - 0.2f, right + Frame + 0.2f])
            for (int band = 0; band < 4; band++)
                shapes.Block(at - 0.14f, at + 0.14f, floor + band * 0.28f, floor + (band + 1) * 0.28f, 0.2f, 0.5f, band % 2 == 0 ? Paints.Yellow : Paints.Iron);
        shapes.Corbel(right + 0.5f, right + 0.75f, top + 0.15f, top + 0.3f, 0.5f, Paints.Iron);
        shapes.Lantern(new(right + 0.62f, top, 0.34f), 0.17f);
    }

    private void AddGutter()
    {
        const float front = 0.5f, drop = 0.3f;
        float high = wall.Building.Top - drop;
        shapes.Block(-front, wall.Frame.Length + front, high - 0.16f, high, front, front + 0.16f, Paints.Lead);
    }
}
