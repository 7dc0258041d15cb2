/*
 * Gives a mission its transition actor, and checks in the content audit that archetypes can walk.
 */
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Actor.OnFoot;

namespace Halyard.Game.Mission.Forms;

/// <summary>The hero's transformations into a robot, a vehicle or a monster.</summary>
internal sealed class FormsSubject : Subject
{
    public override void AddTo(MissionSetup mission) => mission.Actors.Add(new TransformerTransitionActor());

    public override void AddTo(ContentAudit audit)
    {
        // Looks at every archetype, also one that never transforms; an unknown DefaultActor adds a
        // fault and the loop goes on.
        foreach (var form in audit.Catalogue.Records.OfType<ArchetypeInfo>())
            if (OnFootTraits.Find(form.DefaultActor) == null) audit.Catalogue.AddFault(form, $"There is no way to walk called \"{form.DefaultActor}\".");
    }
}
