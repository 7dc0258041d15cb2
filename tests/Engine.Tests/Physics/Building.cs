/*
 * Fills a TestWorld with solid things for the physics tests and compares vectors within a
 * tolerance. Standing things get a collider but no Body, while boxes get both, and either is put
 * in its place before its components are added.
 */
using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

/// <summary>Puts simple solid things into a test world.</summary>
internal static class Building
{
    /// <summary>A floor whose top is at height 0.</summary>
    public static BoxCollider AddFloor(this TestWorld test, float size = 100)
        => test.AddStanding(new(0, -1, 0), new(size, 2, size), "Floor");

    public static BoxCollider AddStanding(this TestWorld test, Vector3 centre, Vector3 size, string name = "Block")
    {
        var thing = test.AddObject(name);
        thing.Transform.Position = centre;
        return thing.Add(new BoxCollider { Size = size });
    }

    public static Body AddBox(this TestWorld test, Vector3 centre, Vector3 size, float mass = 10, string name = "Box")
    {
        var thing = test.AddObject(name);
        thing.Transform.Position = centre;
        var body = thing.Add(new Body { Mass = mass });
        thing.Add(new BoxCollider { Size = size });
        return body;
    }

    public static Body AddBox(this TestWorld test, Vector3 centre, float size = 1, float mass = 10) => test.AddBox(centre, new Vector3(size), mass);

    /// <summary>
    /// Measures the distance between the two, so the tolerance bounds the whole error and not one
    /// axis: 0.008 off on two axes makes 0.0113 and fails the default.
    /// </summary>
    public static void Near(Vector3 expected, Vector3 actual, float tolerance = 0.01f)
        => Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"{actual} is not {expected}.");
}
