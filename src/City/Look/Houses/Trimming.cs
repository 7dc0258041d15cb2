using Halyard.City.Blocks;

namespace Halyard.City.Look.Houses;

/// <summary>The context for modelling one house's details, with a random source of its own.</summary>
internal sealed record Trimming(Building Building, MeshSketch Sketch, MeshSketch Cloth, ShopSigns Signs)
{
    public FrontStyle Style => FrontStyles.Of(Building.Facade);

    public Random Random { get; } = new(Building.Seed);

    public bool Chance(float share) => Random.NextSingle() < share;

    public float Between(float least, float most) => float.Lerp(least, most, Random.NextSingle());

    public T Pick<T>(T[] from) => from[Random.Next(from.Length)];
}
