/*
 * Places twelve of the QuestMarkers templates side by side before the hero, each taken from the
 * pool and turned as he is.
 */
using Halyard.Engine.Development;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Markers;

internal sealed class MarkersCheat() : Cheat("markers", "sets up every kind of marker in a row before the hero")
{
    private const float Ahead = 16, Spacing = 5;

    protected override string Do(CommandWords words)
    {
        Template[] all =
        [
            QuestMarkers.MiniBoss, QuestMarkers.Park, QuestMarkers.GreenArrow, QuestMarkers.StartPoint, QuestMarkers.TaskArrow, QuestMarkers.Walk,
            QuestMarkers.RedArrow, QuestMarkers.DestroyArrow, QuestMarkers.MoveArrow, QuestMarkers.Ring, QuestMarkers.Finish, QuestMarkers.PoliceBeacon,
        ];
        var hero = Find<IPlayerManager>().GetPlayerTransform();
        foreach (var (index, template) in all.Index())
        {
            // The ring and the chevrons are built round their own origin and need lifting;
            // pennants bring their height with them.
            float height = template == QuestMarkers.Ring ? 6 : template == QuestMarkers.TaskArrow ? 3 : 0;
            // Offsets run from -6 to 5, so the row reaches from 30 on his left to 25 on his right.
            Find<IPoolManager>().GetFromPool(template, hero.ToWorld(new((index - all.Length / 2) * Spacing, height, Ahead)), hero.Rotation);
        }
        return "";
    }
}
