/*
 * Declares what the game asks of the police: to read the hero's stars, record a crime with victim
 * and place, and freeze or clear his points.
 */
using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.StandIns;

/// <summary>How much the police want the hero.</summary>
public interface IPoliceManager : IBean
{
    void ResetCriminalPoints(bool sendStatistics, bool setCooldown);

    void ToggleFreezeCriminalPoints(bool status, bool resetCriminal);

    int CurrentCriminalStars();

    int MaxCriminalStars();

    void PlayerCreateCriminal(string criminal, int victimId, Vector3 position);
}
