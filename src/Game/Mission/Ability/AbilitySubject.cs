/*
 * Registers the abilities with a mission and audits the records they are built from. For a mission
 * it preloads what two abilities show, then adds the manager and the control modes that abilities
 * switch to. The audit reports mistakes in names that would otherwise surface only in play, as a
 * thrown exception or an ability that never becomes available.
 */
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Ability.Climbing;
using Halyard.Game.Mission.Ability.Drones;
using Halyard.Game.Mission.Ability.Landing;
using Halyard.Game.Mission.Ability.Rope;
using Halyard.Game.Mission.Ability.Strikes;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Ability;

/// <summary>The rope, climbing, the kick and the hero's other abilities.</summary>
internal sealed class AbilitySubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        StoneSpikes.Preload(mission.World);
        DronePresenter.Preload(mission.World);
        mission.AddHolder("Ability").Add(new AbilityManager());
        mission.Actors.Add(new RopeFlyActor());
        mission.Actors.Add(new WallClimbPlayerActor());
        mission.Actors.Add(new ImpactLandingPlayerActor());
    }

    /// <summary>Checks that the classes in ability records exist, and that a kick has settings for every kind of target.</summary>
    public override void AddTo(ContentAudit audit)
    {
        // Includes interfaces and abstract bases, since a record may name an interface in place of
        // a mode.
        var actors = AbilityClasses.Kinds<IPlayerActor>().Select(type => type.Name).ToHashSet();
        foreach (var record in audit.Catalogue.Records)
        {
            if (record is AbilityInfo ability)
            {
                if (!AbilityClasses.Has(ability.ControllerType))
                    audit.Catalogue.AddFault(record, $"There is no ability class \"{ability.ControllerType}\".");
                // A mode is also valid without a class of its own if OnFootTraits knows its name.
                foreach (string actor in ability.AffectedActors)
                    if (!actors.Contains(actor) && OnFootTraits.Find(actor) == null) audit.Catalogue.AddFault(record, $"There is no control mode \"{actor}\".");
            }
            if (record is ArchetypeInfo form)
            {
                // Passive abilities are exempt. The default mode must be listed by its exact name;
                // a listed interface does not satisfy this check.
                foreach (var key in form.Abilities)
                    if (audit.Catalogue.Find(key.Name) is AbilityInfo { IsActiveAbility: true } own && !own.AffectedActors.Contains(form.DefaultActor))
                        audit.Catalogue.AddFault(record, $"{form} has {own}, which does not work in its control mode {form.DefaultActor}.");
            }
            if (record is not KickAbilityParameters kick) continue;
            // Runs over the enum itself, so a newly added target type is reported until each kick
            // record covers it.
            foreach (var type in Enum.GetValues<EntityType>())
                if (!Array.Exists(kick.KickParameters, entry => entry.TargetType == type))
                    audit.Catalogue.AddFault(record, $"It does not say how to kick a {type}.");
        }
    }
}
