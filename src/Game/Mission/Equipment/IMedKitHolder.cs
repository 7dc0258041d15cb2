using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Equipment;

public interface IMedKitHolder : IBean
{
    float GetInstantlyRestoredHP();

    /// <summary>A kit still does its work.</summary>
    bool IsRegenActive();
}
