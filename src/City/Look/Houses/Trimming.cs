using Halyard.City.Blocks;

namespace Halyard.City.Look.Houses;

/// <summary>The context for modelling one house's details, with a random source of its own.</summary>
/// <param name="Cloth">Draws what juts out over the street and gives way to the camera.</param>
/// <param name="Ledges">Takes the colliders of what of that is as firm as the house.</param>
internal sealed record Trimming(Building Building, MeshSketch Sketch, MeshSketch Cloth, MeshSketch Ledges, ShopSigns Signs)
{
    /// <summary>Whether what is added to the cloth is a ledge, which bears people.</summary>
    public bool AddsLedges
    {
        get => Cloth.IsSolid;
        set
        {
            Cloth.Bearer = value && Ledges != Cloth ? Ledges : null;
            Cloth.IsSolid = value;
        }
    }

    public FrontStyle Style => FrontStyles.Of(Building.Facade);

    public Random Random { get; } = new(Building.Seed);

    public bool Chance(float share) => Random.NextSingle() < share;

    public float Between(float least, float most) => float.Lerp(least, most, Random.NextSingle());

    public T Pick<T>(T[] from) => from[Random.Next(from.Length)];
}
