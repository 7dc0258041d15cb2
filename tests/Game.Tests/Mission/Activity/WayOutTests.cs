/*
 * Starts a small game or an arrest, breaks it off in one of many ways and checks that the hero
 * ends in the expected control mode with the clock at normal speed. The first switch of games and
 * the second of ways are independent, so each way is tried against the same final checks. Those
 * who were arrested are expected back in the cell, the others have to be able to walk.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

/// <summary>However a small game ends, the hero goes on in one control mode, with his HUD, and time runs.</summary>
public sealed class WayOutTests
{
    /// <summary>
    /// Two games times nine ways make 18 cases, and the two for the prison bring them to 20.
    /// </summary>
    public static TheoryData<string, string> Ways => [
        .. new MatrixTheoryData<string, string>(["cash machine", "treadmill"], ["hit", "blast", "death", "teleport", "X", "PadB", "restart", "reset", "mode"]),
        ("cell", "mode"), ("bars", "mode"),
    ];

    [Theory]
    [MemberData(nameof(Ways))]
    public void Every_way_out_leads_back_to_play(string game, string way)
    {
        using var yard = Yard.WithPastimes();
        if (game == "treadmill") yard.GetOn();
        else if (game == "cash machine") yard.Hack();
        else yard.LockUp();
        // Both prison cases begin with LockUp. This one goes on to the first disc, so that the
        // escape is under way when the mode changes.
        if (game == "bars") yard.BeginEscape();
        yard.Run(0.3);
        switch (way)
        {
            case "hit": yard.Do("hurt 5"); break;
            case "blast": yard.In(() => ((IPlayerHittable)yard.Actors).PlayerExplode(Vector3.UnitY, DamageType.Explosion, 900, ForceMode.Impulse)); break;
            case "death": yard.Do("hurt 500"); break;
            case "teleport": yard.Do("to 20 0.05 20 0"); break;
            case "restart": yard.In(() => yard.Actors.GetCurrentActor().OnQuestRestart()); break;
            case "reset": yard.In(yard.Actors.ResetActorToDefault); break;
            case "mode": yard.Cheat("mode Yard"); break;
            // The remaining ways, X and PadB, are themselves names of keys to tap.
            default: yard.Tap(way); break;
        }
        // Death gets five seconds more, as he has to be back on his feet before the checks.
        yard.Run(way == "death" ? 12 : 7);
        // Another mode brings its own.
        var (actors, player) = (yard.Find<ICurrentActorProcessor>(), yard.Find<IPlayerManager>());
        var state = (actors.GetCurrentActor().GetType().Name, yard.World.Clock.Scale, yard.ShowsHud);
        // Who leaves the mode without having served his time is back in his cell.
        bool isArrested = game is "cell" or "bars";
        Assert.Equal(isArrested ? ("PrisonerPlayerActor", 1f, false) : ("DefaultPlayerActor", 1f, true), state);
        if (isArrested) return;
        var before = player.GetPlayerPosition();
        yard.Hold("S", 1);
        // The right actor could still ignore input, so a second of walking has to move him more
        // than two units over the ground.
        Assert.True((player.GetPlayerPosition() - before).Flat().Length() > 2);
    }
}
