using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Look.Decks;

/// <summary>A segment of a deck. Positions on it are metres to the right of its middle and above its road.</summary>
internal readonly record struct DeckSpan(Draft At, RoadDeck Deck, int Index)
{
    public int Count => Deck.Line.Length - 1;

    public float Length => Vector3.Distance(Start(0), End(0));

    public DeckSpan Fine => this with { At = At.Fine };

    public DeckSpan Loose => this with { At = At.Loose };

    /// <summary>Height in metres of the road above the ground or the sea bed.</summary>
    public float Clearance => Deck.Line[Index].Y - Deck.Floor[Index];

    public Vector3 Start(float right, float height = 0) => Deck.Line[Index] + Deck.Aside[Index] * right + Vector3.UnitY * height;

    public Vector3 End(float right, float height = 0) => Moved(1).Start(right, height);

    public DeckSpan Moved(int spans) => this with { Index = Index + spans };

    /// <summary>An upright drawing frame at the start, looking along the road.</summary>
    public Draft Place(float right = 0, float height = 0) => At.At(Start(right, height)).Towards(Vector3.Cross(Deck.Aside[Index], Vector3.UnitY));

    /// <summary>A drawing frame in the middle that slopes as the road does.</summary>
    public Draft Middle(float right = 0, float height = 0) => At.At((Start(right, height) + End(right, height)) / 2).Towards(End(0) - Start(0));

    /// <summary>Extrudes a profile of (right, height) along the span. Its outside lies to the right of its direction.</summary>
    public void Sweep(Finish finish, int side, params ReadOnlySpan<Vector2> section)
    {
        for (int i = 1; i < section.Length; i++)
        {
            Vector2 a = section[i - 1], b = section[i], outwards = Lines.Right(b - a);
            At.Face(
                finish, [Start(side * a.X, a.Y), End(side * a.X, a.Y), End(side * b.X, b.Y), Start(side * b.X, b.Y)],
                Deck.Aside[Index] * (side * outwards.X) + Vector3.UnitY * outwards.Y);
        }
    }

    public void Railing(Finish finish, float right, float height = 0) => At.Railing(finish, Start(right, height), End(right, height));

    /// <summary>Whether cars or people cross a line beside the middle of the road.</summary>
    public bool IsCrossed(float right, float thickness) => At.WouldBlock(Start(right), End(right), thickness, Ironwork.RailingHeight);

    /// <summary>Whether two legs at that distance to either side of the start would block nobody.</summary>
    public bool HasRoomForLegs(float beside, float thickness) => HasRoomForLeg(beside, thickness) && HasRoomForLeg(-beside, thickness);

    /// <summary>Whether a leg beside the middle of the start would block nobody.</summary>
    public bool HasRoomForLeg(float right, float thickness)
    {
        const float belowRoad = 2.4f;
        var foot = At.Ground(Start(right)) - Vector3.UnitY;
        return !At.WouldBlock(foot, foot, thickness, Start(0).Y - foot.Y - belowRoad);
    }
}
