using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Equipment;

public interface IMedKitHolder : IBean
{
    float GetInstantlyRestoredHP();

    /// <summary>Whether a kit still does its work.</summary>
    bool IsRegenActive();
}
