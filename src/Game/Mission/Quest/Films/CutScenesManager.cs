/*
 * Plays a built-in cutscene by its type. The type picks a template from a fixed table, the
 * template's place gives the film its position and rotation, and the film manager runs the
 * timeline. Scene objects that the template names are off while the film runs.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Map;

namespace Halyard.Game.Mission.Quest.Films;

public enum CutSceneType { None = 0, Prison = 1 }

/// <summary>The built-in cutscenes.</summary>
public interface ICutScenesManager : IBean
{
    /// <summary>Calls back once, when the scene is over.</summary>
    void PlayCutScene(CutSceneType type, Action over);
}

/// <summary>A built-in cutscene, staged at a place that every location has.</summary>
public sealed record CutSceneTemplate(CutSceneType CutSceneType, string Timeline, PlaceType Place)
{
    public bool PlayerInCutscene { get; init; } = true;
    public bool NeedPause { get; init; } = true;
    public SwitchObjectName[] ObjectsToTurnOffInCutScene { get; init; } = [];
}

public sealed class CutScenesManager : Component, ICutScenesManager
{
    /// <summary>
    /// A new type needs an entry here; a type without one, such as None, ends in the error branch.
    /// </summary>
    private static readonly CutSceneTemplate[] CutSceneTemplates =
    [
        new(CutSceneType.Prison, "films/prison", PlaceType.Police) { ObjectsToTurnOffInCutScene = [SwitchObjectName.PrisonJailBar, SwitchObjectName.PrisonDoor] },
    ];

    [Inject] private IFilmManager filmManager = null!;
    [Inject] private IObjectsOnSceneControlManager objectsOnSceneControlManager = null!;

    public void PlayCutScene(CutSceneType type, Action over)
    {
        if (Array.Find(CutSceneTemplates, known => known.CutSceneType == type) is not { } template)
        {
            World.Log.Error($"There is no cutscene of the type {type}.");
            // The caller still gets its callback, at once and before this method returns, so
            // whatever waits for the scene's end goes on.
            over();
            return;
        }
        var stage = World.Scenes.FindComponent<MapPlacesHelper>()!.GetMapPlacePoint(template.Place);
        // The objects go off before the film starts, and come back on before the caller's
        // callback, which therefore finds them active.
        SwitchObjects(false);
        filmManager.Play(new(template.Timeline, stage.Position, stage.Rotation) { PlayerInCutscene = template.PlayerInCutscene, NeedPause = template.NeedPause }, () =>
        {
            SwitchObjects(true);
            over();
        });

        void SwitchObjects(bool areOn)
        {
            foreach (var name in template.ObjectsToTurnOffInCutScene) objectsOnSceneControlManager.SetObjectOnSceneActive(name, areOn);
        }
    }
}
