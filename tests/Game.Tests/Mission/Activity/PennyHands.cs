using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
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

        /// <summary>Pushes the penny to a corner by keys or stick.</summary>
        /// <param name="corner">The number of the corner.</param>
        /// <param name="byKeys">Else by stick.</param>
        /// <param name="cornerSpeed">Reference pixels a second at which it gets there at most.</param>
        /// <param name="braking">How much faster it may be before, as if slowed down at this rate.</param>
        /// <returns>False once it has left the line.</returns>
        public bool Push(int corner, bool byKeys, float cornerSpeed, float braking = 0)
        {
            var (goal, last) = (yard.Path.Corners[corner], yard.Path.Handle);
            var way = (goal - yard.Path.Corners[corner - 1]).Unit();
            var push = byKeys ? new(MathF.Abs(way.X) > 0.4f ? MathF.Sign(way.X) : 0, MathF.Abs(way.Y) > 0.4f ? MathF.Sign(way.Y) : 0) : way;
            while (yard.Actor == nameof(AtmHackingActor) && Vector2.Dot(goal - yard.Path.Handle, way) is > 18 and var left)
            {
                float speed = Vector2.Dot(yard.Path.Handle - last, way) * 60, most = MathF.Sqrt(cornerSpeed * cornerSpeed + 2 * braking * left);
                last = yard.Path.Handle;
                yard.Point(speed < most ? push : speed > most * 1.1f ? -push : Vector2.Zero, byKeys);
                yard.Frame();
                if (last != yard.Path.Handle && yard.Path.Handle == yard.Path.Corners[corner - 1]) return false;
            }
            return true;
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
