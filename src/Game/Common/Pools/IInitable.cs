namespace Halyard.Game.Common.Pools;

/// <summary>A component on the root of a pooled thing that wants to know when its next use begins and ends.</summary>
public interface IInitable
{
    void Init();

    void DeInit();
}
