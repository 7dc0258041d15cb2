using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Picture;

/// <summary>The subject of a camera, which must stay in sight, with its bounding sphere.</summary>
public readonly record struct Followed(SceneObject Object, Vector3 Centre, float Radius)
{
    /// <summary>The root of what stays whole even before it: the vehicle that it has just left.</summary>
    public SceneObject? Company { get; init; }

    /// <summary>The root of what it carries, which turns see-through before it, but never vanishes.</summary>
    public SceneObject? Load { get; init; }

    /// <summary>Whether it comes to blows with people, who may then come nearer to the camera before they vanish.</summary>
    public bool IsInBrawl { get; init; }

    /// <summary>Whether it is dead or arrested, so that whoever stands close to the camera only hides it.</summary>
    public bool IsBeaten { get; init; }

    /// <summary>What is aimed at past the subject, if anything is: crowns of trees give way before that, too.</summary>
    public Vector3? Aim { get; init; }

    /// <summary>
    /// The middle of the picture beside somebody who aims, as far off as he is. What stands before that does not stop his shots, and gives way as if it hid him.
    /// </summary>
    public Vector3? Crosshair { get; init; }

    /// <summary>The middle of a vehicle's front, if it is one: what that touches stays in sight.</summary>
    public Vector3? Front { get; init; }

    /// <summary>Whether the camera stands in a house behind it, whose pillars and windows then give way, too.</summary>
    public bool IsSeenFromHouse { get; init; }

    /// <summary>The front of that house before which it stands, with the normal to the street: all that is on it gives way.</summary>
    public Plane? FrontOfHouse { get; init; }

    /// <summary>
    /// Whether all fronts but <see cref="FrontOfHouse"/> stay whole, since the camera stops before those and none can hide the subject. Holes in them would only
    /// show that the houses are hollow.
    /// </summary>
    public bool KeepsOtherFronts { get; init; }

    /// <summary>Whether balconies, boards and roofs of houses, too, become see-through before it, since the camera has to stand among or above them.</summary>
    public bool IsSeenPastBalconies { get; init; }
}
