using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Traffic.Metro;

/// <summary>Fast travel between the stations of a location.</summary>
public interface IMetroManager : IBean
{
    bool IsInMetro();

    /// <summary>Closes the map of the metro and lets the hero out at the station with this mark, or where he went in if the map shows none.</summary>
    void OnChangeStation(int stationId);
}
