using Halyard.Engine.Maths;

namespace Halyard.Engine.Particles;

/// <summary>A range from which each particle gets a random value.</summary>
public readonly record struct Span(float Least, float Most)
{
    public static implicit operator Span(float value) => new(value, value);

    public static Span operator *(Span span, float factor) => new(span.Least * factor, span.Most * factor);

    public float Draw(RandomSource random) => Least == Most ? Least : random.Range(Least, Most);
}
