using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Models a shop's board, and often an awning or a hanging sign; a ticket office gets a marquee, a lobby a canopy.</summary>
internal readonly struct ShopTrimmer(Trimming house, HouseWall wall)
{
    private const float BoardMiddle = 3.46f, WidestBoard = 5.8f, CanopyLow = 2.98f;

    private static readonly string[] Shows =
        ["Tonight at eight", "Waltz for Two Cranes", "Storm with Biscuits", "The Patience", "Last Ferry, No Hurry"];

    private readonly WallShapes shapes = new(house.Sketch, wall.Frame), cloth = new(house.Cloth, wall.Frame);

    public void Trim(Frontage frontage)
    {
        float left = frontage.FirstRoom * wall.RoomWidth, right = left + frontage.Rooms * wall.RoomWidth, floor = frontage.Floor;
        float pavement = wall.PavementAt(right - 0.8f);
        shapes.Block(right - 1.4f, right - 0.25f, pavement - 0.2f, (pavement + floor) / 2 + 0.06f, 0, 0.3f, Paints.Stone);
        if (house.Signs.At(wall, frontage) is not { } number)
        {
            if (frontage.FirstRoom % 4 == 0) AddCanopy(left + 0.8f, right - 0.8f, floor);
            return;
        }
        var shop = house.Signs[number];
        if (shop.Trade == Trade.Foyer)
        {
            AddMarquee(left + 0.2f, right - 0.2f, floor);
            return;
        }
        float width = Math.Min(WidestBoard, right - left - 0.4f);
        Poster.Board(number).Hang(house.Sketch, wall.Frame.At((left + right) / 2, floor + BoardMiddle, WallShapes.Proud), wall.Frame.Normal, width);
        shapes.Corbel(left, right, floor + 3.84f, floor + 4.04f, 0.26f, shop.Board);
        if (!wall.Style.Has(Feature.CurtainWall) && house.Chance(0.45f)) AddAwning(left + 0.25f, right - 0.25f, floor + CanopyLow, shop);
        if (house.Chance(0.6f)) AddHangingSign(left + 0.1f, floor + 3.1f, number);
    }

    private void AddAwning(float left, float right, float high, ShopPlan shop)
    {
        const float front = 1.1f, drop = 0.36f, hem = 0.16f;
        bool isPale = shop.Board.Green > 0.85f;
        // Nobody runs into cloth: whoever climbs the wall below it would hang there for ever.
        cloth.Awning(left, right, high, front, drop, hem, isPale ? shop.Letters : shop.Board);
        cloth.Stripes(left, right, high, front, drop, hem);
    }

    /// <summary>A sign at a right angle to the wall, for those who walk along the street.</summary>
    private void AddHangingSign(float at, float low, int shop)
    {
        const float size = 0.7f, front = 1, half = 0.03f;
        var middle = wall.Frame.At(at, low + size / 2, front - size / 2);
        cloth.Block(at - half, at + half, low - half, low + size + half, front - size - half, front + half, Paints.Iron);
        cloth.Block(at - half, at + half, low + size + half, low + size + 3 * half, 0, front + 0.12f, Paints.Iron);
        Poster.Emblem(shop).Hang(house.Cloth, middle + shapes.Right * (half + 0.01f), shapes.Right, size);
        Poster.Emblem(shop).Hang(house.Cloth, middle - shapes.Right * (half + 0.01f), -shapes.Right, size);
    }

    private void AddCanopy(float left, float right, float floor)
    {
        const float front = 1.9f, low = 3.25f, high = 3.45f;
        house.AddsLedges = true;
        cloth.Block(left, right, floor + low, floor + high, 0, front, Paints.White);
        house.AddsLedges = false;
        cloth.Glow(left + 0.1f, right - 0.1f, floor + low + 0.07f, floor + high - 0.07f, front + 0.01f, Paints.White);
        foreach (float at in (ReadOnlySpan<float>)[left + 0.2f, right - 0.2f])
            cloth.Bar(new(at, floor + high, front - 0.2f), new(at, floor + high + 1.6f, 0), 0.05f, Paints.White);
    }

    private void AddMarquee(float left, float right, float floor)
    {
        const float front = 1.7f, bulbStep = 0.35f;
        float low = floor + CanopyLow, high = low + 1;
        house.AddsLedges = true;
        cloth.Block(left, right, low, high, 0, front, PaintColour.Parse("#7a2433"));
        house.AddsLedges = false;
        cloth.Glow(left + 0.2f, right - 0.2f, low + 0.2f, high - 0.2f, front + 0.02f, PaintColour.Parse("#a89c80"));
        new SignText(house.Pick(Shows), 0.36f, Paints.Iron).Within(right - left - 0.7f)
            .Write(house.Cloth, wall.Frame.At((left + right) / 2, (low + high) / 2, front + 0.05f), wall.Frame.Normal);
        foreach (float height in (ReadOnlySpan<float>)[low + 0.06f, high - 0.06f])
        {
            for (float at = left; at <= right; at += bulbStep) Cutouts.Lamp(house.Cloth, Paints.Lamplight, wall.Frame.At(at, height, front), 0.07f);
            for (float outwards = bulbStep; outwards < front; outwards += bulbStep)
            {
                Cutouts.Lamp(house.Cloth, Paints.Lamplight, wall.Frame.At(left, height, outwards), 0.07f);
                Cutouts.Lamp(house.Cloth, Paints.Lamplight, wall.Frame.At(right, height, outwards), 0.07f);
            }
        }
    }
}
