using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Location.Shadows;

/// <summary>Lays soft dark spots below people and vehicles, which keep them on the ground where no sun or lamp throws a shadow.</summary>
public interface IFakeShadowManager : IBean
{
    /// <summary>Draws a shadow in this frame; one that nobody asks for is soon gone.</summary>
    void DrawShadow(int id, in FakeShadowRuntimeData runtimeData, in FakeShadowSettings settings);
}
