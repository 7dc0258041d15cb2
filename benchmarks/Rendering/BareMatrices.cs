using System.Numerics;

namespace Halyard.Benchmarks.Rendering;

/// <summary>The least that a picture of so many things needs: each one's place read and passed on.</summary>
internal sealed class BareMatrices : IBenchmark
{
    private readonly Matrix4x4[] places = new Matrix4x4[WideCity.Things];
    private readonly Matrix4x4[] packed = new Matrix4x4[WideCity.Things];
    private readonly Matrix4x4 view = Matrix4x4.CreateRotationX(0.3f);

    public void Turn()
    {
        for (int i = 0; i < places.Length; i++) packed[i] = places[i] * view;
    }

    public void Dispose() { }
}
