/*
 * Adds to a mission one player actor for each special way of moving, then builds the skateboard
 * and selfie screens.
 */
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Moves.Falling;
using Halyard.Game.Mission.Moves.Flying;
using Halyard.Game.Mission.Moves.Selfie;
using Halyard.Game.Mission.Moves.Skating;
using Halyard.Game.Mission.Moves.Swimming;

namespace Halyard.Game.Mission.Moves;

/// <summary>Swimming, falling, gliding, flying, skating and selfies.</summary>
internal sealed class MovesSubject : Subject
{
    public override void AddTo(MissionSetup mission)
    {
        mission.Actors.Add(new SwimmingPlayerActor());
        mission.Actors.Add(new UnderwaterSwimmingPlayerActor());
        mission.Actors.Add(new FreeFallPlayerActor());
        mission.Actors.Add(new ParachutePlayerActor());
        mission.Actors.Add(new FlyPlayerActor());
        mission.Actors.Add(new SkateBoardPlayerActor());
        // Listens for the selfie key even while another actor is in control, to answer that he
        // must rest first.
        mission.Actors.Add(new SelfieStickPlayerActor());
        SkateboardView.AddTo(mission.Screens.AddScreen("Skateboard"), mission.Canvas);
        // The selfie actor opens and closes this view through its injected ISelfieStickView, and
        // closes the HUD meanwhile.
        SelfieStickView.AddTo(mission.Screens.AddScreen("Selfie"));
    }
}
