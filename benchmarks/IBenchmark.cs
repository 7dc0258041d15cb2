namespace Halyard.Benchmarks;

/// <summary>One side of a comparison: something that can be done again and again.</summary>
internal interface IBenchmark : IDisposable
{
    void Turn();
}
