/*
 * Adds the control modes for walking freely, lying knocked down and walking to a point to the
 * mission, and then the processor that runs whichever is active. The hero's report shares the
 * processor's holder, while his portrait gets its own.
 */
using Halyard.Game.Global.Composition;
using Halyard.Game.Mission.Actor.GoToPoint;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor;

/// <summary>The basic control modes of the hero, and what runs them.</summary>
internal sealed class ActorSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        mission.Actors.Add(new DefaultPlayerActor());
        mission.Actors.Add(new RagdollPlayerActor());
        mission.Actors.Add(new GoToPointPlayerActor());
        var control = mission.AddHolder("Control");
        control.Add(new CurrentActorProcessor());
        control.Add(new HeroReport());
        mission.AddHolder("HeroPortrait").Add(new HeroPortrait());
    }
}
