using System.Numerics;

namespace Halyard.Benchmarks.Animation;

/// <summary>The least that a crowd needs: each bone of 150 people turned and multiplied with the one above it.</summary>
internal sealed class BareBones : IBenchmark
{
    private const int Bones = 34;

    private readonly Matrix4x4[] matrices = new Matrix4x4[Crowd.People * Bones];
    private float time;

    public void Turn()
    {
        time += 1 / 60f;
        for (int i = 0; i < matrices.Length; i++)
        {
            var turn = Matrix4x4.CreateFromQuaternion(new(0, time % 0.1f, 0, 1));
            turn.Translation = new(0, 0.1f, 0);
            matrices[i] = i % Bones == 0 ? turn : turn * matrices[i - 1];
        }
    }

    public void Dispose() { }
}
