using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Scripting;

/// <summary>What play scripts need of a mission: going, aiming and spawning.</summary>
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
            Find<ScriptHands>().Spawn(words[0], words.Number(1, UsualMetres));
            return "";
        }
    }
}
