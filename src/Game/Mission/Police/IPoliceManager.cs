using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Police;

/// <summary>How much the police want the hero.</summary>
public interface IPoliceManager : IBean, IEventController<PoliceEvent, PoliceEventParametrs>
{
    void ResetCriminalPoints(bool sendStatistics, bool setCooldown);

    void ToggleFreezeCriminalPoints(bool status, bool resetCriminal);

    int CurrentCriminalStars();

    int MaxCriminalStars();

    void PlayerCreateCriminal(string criminal, int victimId, Vector3 position);

    bool IsIDCop(int id);

    /// <summary>Seconds until they forget him, if they don't see him again.</summary>
    float GetResetCriminalPointsDelay();
}
