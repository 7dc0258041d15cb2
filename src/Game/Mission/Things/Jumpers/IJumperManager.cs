using Halyard.Engine.Physics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Things.Jumpers;

/// <summary>Shows the jump pads of the active sectors, and launches what enters one.</summary>
public interface IJumperManager : IBean
{
    /// <summary>Whether there are pads at all. Some quests need them gone.</summary>
    bool AllObjectsEnable { get; set; }

    void JumperTriggerEnter(SimpleJumper jumper, Collider col);
}
