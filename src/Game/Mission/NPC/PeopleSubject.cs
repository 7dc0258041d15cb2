/*
 * Plugs people into the game at three points. The GameSetup overload adds cheats and counters, the
 * MissionSetup overload builds the services, managers and modules that a mission runs on, and the
 * ContentAudit overload checks that behaviours, animators and looks exist for the people in the
 * catalogue. The mission and the audit share one behaviour key, so the library that is checked is
 * the one that is loaded.
 */
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Behaviour;
using Halyard.Game.Mission.NPC.Development;
using Halyard.Game.Mission.NPC.Fractions;
using Halyard.Game.Mission.NPC.Generators;
using Halyard.Game.Mission.NPC.Harm;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Modules;
using Halyard.Game.Mission.Paths;

namespace Halyard.Game.Mission.NPC;

/// <summary>People with behaviour: they see, fight, flee and fall.</summary>
internal sealed class PeopleSubject : Subject
{
    private const string Behaviours = "people";

    public override void AddTo(GameSetup game)
    {
        game.Cheats.AddRange([new MindsCheat(), new WaveCheat()]);
        // The registry can be null here, and the count is then reported as 0.
        game.Report<NPCRegistry>("counts.people", people => people?.Count ?? 0);
        game.Report<PeopleScripting>("counts.enemies", scripting => scripting?.Enemies.Count() ?? 0);
    }

    /// <summary>
    /// Services used by people go on one holder, and the people's own managers and modules on
    /// another. A bean that is injected elsewhere, such as the registry in NPCTargetSelection, has
    /// to be added here too.
    /// </summary>
    public override void AddTo(MissionSetup mission)
    {
        var services = mission.AddHolder("PeopleServices");
        services.Add(new PathfindManager());
        services.Add(new FractionManager());
        services.Add(new NpcMaintainer());
        services.Add(new NPCShootManager());
        services.Add(new MeleeTargetManager());
        services.Add(new FightTurns());
        services.Add(new FinalBlow());
        services.Add(new Marksmanship());
        services.Add(new FiringPlaces());
        services.Add(new StreetVoices());

        var people = mission.AddHolder("People");
        people.Add(new NPCRegistry());
        people.Add(new BehaviourLibrary<NPCBehaviourController>(Behaviours));
        people.Add(new HeroCar());
        people.Add(new NPCStates());
        people.Add(new NPCHits());
        people.Add(new NPCHitEffects());
        people.Add(new NPCDeaths());
        people.Add(new NPCTargetSelection());
        people.Add(new NPCManager());
        people.Add(new NpcGeneratorManager());
        people.Add(new PeopleScripting());
        people.Add(new AttackerLight());
        MindsOverlay.AddTo(mission.Screens);

        // Typed as the base class, so that the loop below can add them all alike; a new module
        // needs no more than an entry here.
        SmartNpcModule[] modules =
        [
            new SmartNpcHitReceiverManager(), new SmartNpcMeleeHitReceiverManager(), new SmartNpcVoidZoneReactable(), new SmartNpcExplodableManager(),
            new SmartNpcCollisionEnterManager(), new SmartNpcKickableManager(), new SmartNpcRopeDraggableManager(),
            new SmartNpcTelekinesisReactable(),
            new SmartNpcJumperReactableManager(), new SmartNpcAerostatAttacherManager(), new SmartNpcAerostatMover(), new SmartNpcFractionContainer(),
            new SmartNpcIgnoreCollidersManager(), new SmartNpcPolicemanHolder(), new SmartNpcStatusEffectReceiverManager(),
        ];
        foreach (var module in modules) people.Add(module);
    }

    public override void AddTo(ContentAudit audit)
    {
        // Behaviours are looked up by the name of their enum value, so a new NPCBehaviourType
        // needs a behaviour of the same name, or the audit is told of a name without one. None
        // stands for no behaviour and is left out.
        BehaviourLibrary<NPCBehaviourController>.Check(audit, Behaviours,
            Enum.GetValues<NPCBehaviourType>().Where(type => type != NPCBehaviourType.None).Select(type => $"{type}"));
        foreach (var kind in audit.Catalogue.Records.OfType<NPCInfo>())
        {
            // A missing animator is noted as a fault of its record and does not throw, so one run
            // lists the faults of all records.
            if (!File.Exists(audit.Content.PathOf($"animation/{kind.SmartOverrideAnimator}.json")))
                audit.Catalogue.AddFault(kind, $"There is no machine \"{kind.SmartOverrideAnimator}\".");
            // All three must hold for a fault: a transformer passes without model or skin, and
            // anybody else needs just one of the two.
            if (kind is { IsTransformer: false, ModelTemplate: "", SkinType.IsNone: true })
                audit.Catalogue.AddFault(kind, $"{kind} needs a model or a skin.");
        }
    }
}
