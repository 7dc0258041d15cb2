using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Location.Districts;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Crowd;

/// <summary>Chooses who appears in the streets next.</summary>
internal sealed class CrowdCasting : Component, IBean
{
    /// <summary>Metres within which no two have the same body, and the draws that are spent on that.</summary>
    private const float TwinDistance = 14;
    private const int MostRedraws = 8;

    [Inject] private PedestrianManager crowd = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IRandomEncountersManager randomEncountersManager = null!;
    [Inject] private IDistrictManager districtManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;

    /// <summary>No crime counts in the lesson, so a policeman would only look on.</summary>
    private bool IsWithoutPolice => gameModeManager.CurrentGameMode() == GameModeType.Tutorial;

    /// <summary>Draws a policeman for the street; null while enough of them walk there.</summary>
    public NPCStatus? DrawPoliceman()
        => !IsWithoutPolice && policeManager.NeedSpawnPolicePedestrian(CountPolice(), out var name) ? npcManager.CreateStatus(name.Name) : null;

    /// <summary>Draws somebody whom an encounter needs, else a civilian.</summary>
    public NPCStatus? DrawPasserBy(Vector3 place)
        => randomEncountersManager.NeedSpawnSpecificPedestrian(out var name) ? npcManager.CreateStatus(name.Name) : DrawCivilian(place);

    /// <summary>Draws a civilian of the district who looks like nobody near.</summary>
    public NPCStatus? DrawCivilian(Vector3 place)
    {
        NPCStatus? status = null;
        for (int draws = 0; draws < MostRedraws && (status == null || IsUnwanted(status) || HasTwin(status, place, isStrict: draws < MostRedraws / 2)); draws++)
            status = districtManager.TryGetPedestrianForPosition(place, out var name) ? npcManager.CreateStatus(name.Name) : null;
        return status;
    }

    private bool IsUnwanted(NPCStatus status) => IsWithoutPolice && status.NPCInfo.Fraction == FractionType.Police;

    /// <summary>Counts the patrols in the street who would help in a chase.</summary>
    private int CountPolice()
    {
        int count = 0;
        foreach (var pedestrian in crowd.Held)
            if (pedestrian.IsPoliceman && !policeManager.IsOutranked(pedestrian.Status.NPCInfo)) count++;
        return count;
    }

    /// <summary>Whether somebody has the same body and outfit or, if strict, somebody near has the same body.</summary>
    private bool HasTwin(NPCStatus status, Vector3 place, bool isStrict)
    {
        string body = NPCModels.BodyOf(status);
        foreach (var other in crowd.Held)
        {
            if (NPCModels.BodyOf(other.Status) != body) continue;
            var figure = other.Presenter.ModelHelperInstance.Figure;
            if (figure.Outfit == status.VisualConfig!.SkinMaterial % figure.Model!.Outfits.Length) return true;
            if (isStrict && Vector3.Distance(other.GetInstancePosition(), place) < TwinDistance) return true;
        }
        return false;
    }
}
