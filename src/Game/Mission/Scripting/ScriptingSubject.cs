/*
 * Connects scripting with the game and its missions. The game gets the spawn cheat and the
 * "spawned" report, a mission its ScriptHands, on which both of them call; without one the report
 * is null.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Scripting;

/// <summary>Registers what play scripts need of a mission: going, aiming and spawning.</summary>
internal sealed class ScriptingSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Cheats.Add(new SpawnCheat());
        game.Report<ScriptHands>("spawned", hands => hands?.TellSpawned());
    }

    public override void AddTo(MissionSetup mission) => mission.AddHolder("Scripting").Add(new ScriptHands());

    private sealed class SpawnCheat() : Cheat("spawn", $"KEY [METRES AHEAD]: a person, vehicle or thing; {UsualMetres} m ahead without a number")
    {
        private const int UsualMetres = 6;

        protected override string Do(CommandWords words)
        {
            if (words.Count == 0) throw new CommandException("Say what to spawn.");
            // The keys of robots have spaces in them.
            int last = words.Count - 1;
            // A lone number is the key itself, not a distance.
            bool isFar = last > 0 && words.IsNumber(last);
            // "big robot 12" is cut at its last space: key "big robot", 12 m ahead.
            Find<ScriptHands>().Spawn(isFar ? words.Text[..words.Text.LastIndexOf(' ')] : words.Text, isFar ? words.Number(last) : UsualMetres);
            return "";
        }
    }
}
