using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Smart.Behaviour;

/// <summary>Where the hero's vehicle is, and the level direction in which it moves, by which others judge whether they are before, behind or beside it.</summary>
internal readonly struct HeroCourse
{
    /// <summary>Speed in metres a second below which he drives nowhere, and where his vehicle points counts.</summary>
    private const float Crawl = 2;

    public HeroCourse(IPlayerManager hero)
    {
        var velocity = hero.GetPlayerVelocity().Flat();
        (Place, Speed) = (hero.GetPlayerPosition(), velocity.Length());
        Way = IsUnderWay ? velocity / Speed : hero.GetPlayerTransform().Forward.Flat().Unit();
    }

    public Vector3 Place { get; }

    public Vector3 Way { get; }

    public Vector3 Right => Vector3.Cross(Vector3.UnitY, Way);

    /// <summary>Metres a second.</summary>
    public float Speed { get; }

    public bool IsUnderWay => Speed > Crawl;

    /// <summary>Metres by which a place is ahead of his middle; below 0 it is behind.</summary>
    public float Ahead(Vector3 place) => Vector3.Dot(place - Place, Way);

    /// <summary>Metres by which a place is to the right of his way; below 0 it is to the left.</summary>
    public float Beside(Vector3 place) => Vector3.Dot(place - Place, Right);
}
