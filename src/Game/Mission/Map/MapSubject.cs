using System.Text.Json.Nodes;
using Halyard.Engine.Development;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Map.Screen;

namespace Halyard.Game.Mission.Map;

/// <summary>The map with its marks, and the map screen.</summary>
internal sealed class MapSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new MapManager());
        MapView.AddTo(game.Screens);
        game.Report<MapManager>("map", map => map == null ? null : new JsonObject
        {
            ["range"] = Report.Round(map.Chart.Camera.MapRange),
            ["centre"] = Report.Of(map.MapViewportToWorldXZ(new(0.5f))),
            ["mark"] = map.UserMark is { } mark ? Report.Of(mark.Position) : null,
            ["markState"] = map.UserMark?.CurrentState.ToString(),
        });
    }

    public override void AddTo(MissionSetup mission) => mission.AddHolder("Map").Add(new MapKeys());
}
