namespace Halyard.Game.Common.Pools;

/// <summary>A component on the root of a pooled object that is called when a use begins and ends.</summary>
public interface IInitable
{
    void Init();

    void DeInit();
}
