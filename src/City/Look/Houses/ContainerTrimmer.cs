using Halyard.City.Blocks;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Models what is painted and bolted onto stacked containers: the names of their lines, their numbers, and the doors at their ends.</summary>
internal readonly struct ContainerTrimmer(Trimming house, int index)
{
    /// <summary>Height of a container and the length from which on a wall is its side, in metres.</summary>
    public const float Height = 2.6f, ShortestSide = 5;

    /// <summary>Brightness of the paint above which letters are dark.</summary>
    private const float Bright = 0.68f;

    private static readonly string[] Lines = ["Heave & Ho", "Long Haul", "Ballast", "Tidewater", "Upbeck", "Anchor Line", "Dry goods", "Wet goods", "Marigold"];

    private readonly WallFrame frame = house.Building.FrameOf(index);
    private readonly WallShapes shapes = new(house.Sketch, house.Building.FrameOf(index));

    /// <summary>Number of containers on top of each other.</summary>
    public static int LevelsOf(Building stack) => Math.Max(1, (int)MathF.Round((stack.Top - stack.Floor) / Height));

    public static PaintColour PaintOf(Building stack, int level) => level % 2 == 0 ? stack.Wall : stack.Tint;

    public void Trim()
    {
        var stack = house.Building;
        for (int level = 0; level < LevelsOf(stack); level++)
        {
            var paint = PaintOf(stack, level);
            var ink = 0.3f * paint.Red + 0.6f * paint.Green + 0.1f * paint.Blue > Bright ? Paints.Iron : Paints.White;
            // Both sides of a container bear the same name.
            int number = stack.Seed / 3 + level * 5;
            float low = stack.Floor + level * Height;
            if (frame.Length > ShortestSide) PaintSide(low, ink, paint, number);
            else AddDoors(low, ink, paint, number);
        }
    }

    private void PaintSide(float low, PaintColour ink, PaintColour paint, int number)
    {
        const float letter = 1.15f, stripe = 0.34f, rim = 0.3f;
        float middle = frame.Length / 2, height = low + Height / 2, room = 0.62f * frame.Length;
        if (number % 4 == 0)
        {
            // The name makes room for the stripes.
            (middle, room) = (middle + 1.4f, room - 1.6f);
            for (int i = 0; i < 3; i++)
            {
                float left = rim + 0.2f + i * 2 * stripe, lean = 0.9f;
                shapes.Face(ink, WallShapes.Out, [
                    new(left, low + rim, WallShapes.Proud), new(left + lean, low + Height - rim, WallShapes.Proud),
                    new(left + lean + stripe, low + Height - rim, WallShapes.Proud), new(left + stripe, low + rim, WallShapes.Proud)]);
            }
        }
        else if (number % 4 == 1) shapes.Panel(rim, frame.Length - rim, low + rim, low + rim + stripe, WallShapes.Proud, paint.Towards(ink, 0.7f));
        var name = new SignText(Lines[number % Lines.Length], letter, ink).Within(room);
        name.Write(house.Sketch, frame.At(middle, height, WallShapes.Proud), frame.Normal);
        WriteNumber(frame.Length - 1.3f, low + Height - 0.45f, ink, number);
    }

    /// <summary>Two leaves with the rods that lock them.</summary>
    private void AddDoors(float low, PaintColour ink, PaintColour paint, int number)
    {
        const float rim = 0.14f, rod = 0.05f, front = 0.09f;
        float width = frame.Length, middle = width / 2, high = low + Height - rim;
        shapes.Panel(rim, width - rim, low + rim, high, WallShapes.Proud / 2, paint.Darker(0.9f));
        shapes.Panel(middle - 0.02f, middle + 0.02f, low + rim, high, WallShapes.Proud, Paints.Iron);
        foreach (float at in (ReadOnlySpan<float>)[0.17f, 0.38f, 0.62f, 0.83f])
        {
            shapes.Bar(new(at * width, low + rim, front), new(at * width, high, front), rod, Paints.Zinc);
            shapes.Panel(at * width - 0.05f, at * width + 0.24f, low + 1.05f, low + 1.12f, front + rod, Paints.Iron);
        }
        WriteNumber(0.73f * width, high - 0.35f, ink, number);
    }

    private void WriteNumber(float at, float height, PaintColour ink, int number)
    {
        var text = new SignText($"HLY {number % 90000 * 7919 % 90000 + 10000}", 0.2f, ink).Within(0.4f * frame.Length);
        text.Write(house.Sketch, frame.At(at, height, 2 * WallShapes.Proud), frame.Normal);
    }
}
