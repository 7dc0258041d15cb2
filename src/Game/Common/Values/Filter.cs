namespace Halyard.Game.Common.Values;

/// <summary>A low-pass filter that starts from 0.</summary>
/// <param name="coefficient">The share of each new value; 1 smooths nothing.</param>
public sealed class Filter(float coefficient)
{
    private float cache;

    public float GetSmooth(float newValue) => cache += (newValue - cache) * coefficient;

    public void Reset() => cache = 0;
}
