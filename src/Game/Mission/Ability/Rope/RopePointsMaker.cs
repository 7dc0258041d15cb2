using System.Numerics;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>Computes the shape of a rope in flight: a spiral that narrows toward its end, in a space whose z runs along it.</summary>
internal sealed class RopePointsMaker(float phiSpeed, float maxR, float maxL, float dz)
{
    private readonly List<CPoint> points = [];

    /// <param name="R">Metres from the axis.</param>
    /// <param name="Phi">Radians around it.</param>
    /// <param name="Z">Metres along it.</param>
    private readonly record struct CPoint(float R, float Phi, float Z)
    {
        public Vector3 At(float share) => new(MathF.Sin(Phi) * R * share, MathF.Cos(Phi) * R * share, Z);
    }

    public int Count => points.Count;

    public void CreateCurve(float length)
    {
        float wound = MathF.Min(length, maxL), narrowing = MathF.Tan(maxR / maxL);
        points.Clear();
        points.Add(default);
        for (int i = 1; i <= (int)(wound / dz); i++) points.Add(new(narrowing * (wound - i * dz), i * phiSpeed, i * dz));
        points.Add(new(0, 0, length));
    }

    /// <summary>A point of the curve while it straightens.</summary>
    /// <param name="index">In their order.</param>
    /// <param name="straightness">1 is a line.</param>
    public Vector3 StraighteningPoint(int index, float straightness) => points[index].At(1 - straightness);
}
