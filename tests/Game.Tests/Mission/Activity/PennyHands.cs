using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Mission.Activity.MiniGames.CashMachine;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

/// <summary>What a player does at the cash machine of the yard.</summary>
internal static class PennyHands
{
    /// <summary>Reference pixels a second: an unhurried hand.</summary>
    private const float HandSpeed = 600;

    extension(Yard yard)
    {
        public AtmPathVisual Path => yard.Find<ATMHackingView>().Object.FindBelow<AtmPathVisual>(withInactive: true)!;

        /// <summary>Pulls the penny to the safe with the mouse, and takes what it pays.</summary>
        public int Rob()
        {
            int before = yard.Money;
            yard.Grab(yard.Path.Corners[0]);
            foreach (var corner in yard.Path.Corners.ToArray()) yard.Pull(corner);
            yard.LetGo();
            yard.LeaveReward();
            return yard.Money - before;
        }

        public void MoveTo(Vector2 place)
            => yard.World.Input.MovePointer(yard.World.Interface.ToPixel(yard.Path.Object.Get<Rectangle>().ToCanvas(place), null));

        public void Grab(Vector2 place)
        {
            yard.MoveTo(place);
            yard.Press("MouseLeft");
            yard.Frame();
        }

        public void Pull(Vector2 goal)
        {
            var from = yard.Path.Handle;
            float seconds = Vector2.Distance(from, goal) / HandSpeed;
            for (float done = 0; done < seconds && yard.Actor == nameof(AtmHackingActor); done += 1 / 60f)
            {
                yard.MoveTo(Vector2.Lerp(from, goal, done / seconds));
                yard.Frame();
            }
        }

        public void LetGo()
        {
            yard.Press("MouseLeft", false);
            yard.Frame();
        }

        public void Point(Vector2 way, bool byKeys)
        {
            if (!byKeys)
            {
                yard.World.Input.Set(Engine.Input.Axis.PadLeftX, way.X);
                yard.World.Input.Set(Engine.Input.Axis.PadLeftY, way.Y);
                return;
            }
            yard.Press("D", way.X > 0);
            yard.Press("A", way.X < 0);
            yard.Press("W", way.Y > 0);
            yard.Press("S", way.Y < 0);
        }
    }
}
