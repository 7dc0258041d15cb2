/*
 * Hooks the police into the game at three points, one AddTo overload for each. The game setup gets
 * the two cheats and a row of readings taken from PoliceManager; the mission setup gets the
 * services, gathered under one holder; the content audit compares the crime records with the
 * Criminal enum and checks the spawn sets. BattlesCheat works on the ZoneOutlines that the mission
 * overload adds.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;

namespace Halyard.Game.Mission.Police;

/// <summary>Crimes, wanted stars, zones of fighting and guarded ground.</summary>
internal sealed class PoliceSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Cheats.AddRange([new StarsCheat(), new BattlesCheat()]);
        // Each reading falls back to 0 or false when there is no PoliceManager to ask.
        game.Report<PoliceManager>("stars", police => police?.CurrentCriminalStars() ?? 0);
        game.Report<PoliceManager>("police.points", police => police?.CurrentCriminalPoints() ?? 0);
        game.Report<PoliceManager>("police.chasing", police => police?.Forces.Chasing ?? 0);
        game.Report<PoliceManager>("police.inPicture", police => police?.Witnesses.InPicture ?? 0);
        game.Report<PoliceManager>("police.tanks", police => police?.Forces.Tanks ?? 0);
        game.Report<PoliceManager>("police.seesHero", police => police?.IsPlayerSpotted() ?? false);
        game.Report<PoliceManager>("police.inCircle", police => police?.PlayerInSearchRadius() ?? false);
    }

    public override void AddTo(MissionSetup mission)
    {
        var services = mission.AddHolder("Police");
        services.Add(new PoliceManager());
        services.Add(new DangerAreaManager());
        services.Add(new BattlefieldManager());
        services.Add(new ZoneOutlines());
        services.Add(new TroubleMusic());
    }

    public override void AddTo(ContentAudit audit)
    {
        var catalogue = audit.Catalogue;
        CriminalAction[] crimes = [.. catalogue.Records.OfType<CriminalAction>()];
        // Names have to match the enum exactly, including case, since IsDefined compares strings
        // that way.
        foreach (var crime in crimes.Where(crime => !Enum.IsDefined(typeof(Criminal), crime.GetName())))
            catalogue.AddFault(crime, $"The game knows no crime \"{crime}\".");
        // The reverse check: an enum name without a CriminalAction record. A fault needs a record
        // to hang on, so it goes to the last crime found; with no crime records at all, nothing is
        // reported here.
        foreach (string missing in Enum.GetNames<Criminal>().Where(name => catalogue.Find(name) is not CriminalAction))
            if (crimes is [.., var last]) catalogue.AddFault(last, $"The crime \"{missing}\" has no record.");
        // Only the set with the fewest stars matters: sets for 1, 2 and 3 stars put the fault on
        // the one for 1, while a set for 0 passes.
        if (catalogue.Records.OfType<CopSpawnSetInfo>().MinBy(set => set.Stars) is { Stars: > 0 } lowest)
            catalogue.AddFault(lowest, PoliceForces.NoSetForZeroStars);
    }

    private sealed class BattlesCheat() : Cheat("battles", "on | off: draws battle zones and guarded ground")
    {
        protected override string Do(CommandWords words)
        {
            Find<ZoneOutlines>().IsDebug = IsOn(words, 0);
            return "";
        }
    }
}
