/*
 * Shows the city through a free camera that can visit a list of named viewpoints. The blueprint
 * keeps one CityScene for Prepare and Build. While building, Raise turns the heights in the list,
 * which are relative to the ground, into heights in the world by asking that same city. The city
 * is built after the camera, and the hill is set to its park state at the end.
 */
using System.Numerics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Mission.Cityscape;

namespace Halyard.Game.Launch.Previews;

/// <summary>A fly-through of the whole city without anybody in it.</summary>
internal static class CityPreview
{
    /// <summary>Viewpoints, with heights above the ground below. Each quarter has one in its street and one on a roof.</summary>
    private static readonly Outlook[] Outlooks =
    [
        new("morning", new(22, 15, -488), new(-196, 12, -382)),
        new("above", new(-690, 640, -1240), new(40, 0, -150), 46),
        new("moorings", new(-147, 1.7f, -592), new(-130, 4, -520), 60), new("moorings-roof", new(-150, 24, -610), new(-150, 6, -300)),
        new("masts", new(-62, 1.8f, 71), new(120, 16, 112), 60), new("masts-roof", new(-250, 60, 90), new(20, 80, 220)),
        new("stays", new(-396, 1.8f, -249), new(-436, 4, -330), 60), new("stays-roof", new(-345, 42, -300), new(-430, 0, -390)),
        new("lantern", new(303, 1.8f, -46), new(309, 4, 50), 60), new("lantern-roof", new(300, 22, -90), new(325, 4, 30)),
        new("ballast", new(380, 1.8f, -568), new(300, 14, -640), 60), new("ballast-roof", new(420, 34, -420), new(250, 6, -650)),
        new("kilns", new(666, 1.8f, 60), new(656, 5, 130), 60), new("kilns-roof", new(560, 30, 10), new(720, 4, 170)),
        new("bunks", new(598, 1.8f, 299), new(760, 10, 316), 60), new("bunks-roof", new(520, 45, 300), new(690, 8, 430)),
        new("sands", new(-292, 1.8f, -796), new(-520, 8, -778), 60), new("sands-roof", new(-250, 28, -800), new(-450, 2, -850)),
        new("patience", new(-1056, 1.8f, -135), new(-1124, 16, -58), 60), new("patience-roof", new(-1000, 30, -190), new(-1124, 10, -40)),
        new("crown", new(-62, 2, 641), new(40, 10, 672), 60), new("crown-roof", new(-70, 34, 690), new(25, -10, 800)),
        new("park", new(-273, 1.8f, 172), new(-252, 8, 250), 60), new("park-roof", new(-480, 40, 120), new(-300, 0, 300)),
        new("college", new(-376, 1.8f, 517), new(-412, 12, 570), 60), new("college-roof", new(-340, 34, 470), new(-420, 4, 600)),
        new("saucers", new(-733, 1.8f, 128), new(-735, 6, 205), 60), new("saucers-roof", new(-860, 40, 90), new(-735, 0, 205)),
        new("upbeck", new(-706, 2, 768), new(-652, 6, 727), 60), new("upbeck-roof", new(-600, 30, 640), new(-760, 4, 740)),
        new("windrow", new(716, 1.8f, -634), new(760, 6, -540), 60), new("windrow-roof", new(640, 40, -720), new(830, 0, -520)),
    ];

    /// <summary>
    /// Each reading makes a fresh city, which the two delegates share; Build relies on what Prepare
    /// left in it.
    /// </summary>
    public static SceneBlueprint Blueprint
    {
        get
        {
            var city = new CityScene();
            return new("City", scene => Build(scene, city)) { Prepare = city.Prepare };
        }
    }

    private static void Build(Scene scene, CityScene city)
    {
        var eye = scene.AddObject("Eye");
        eye.Add(new Eye { Far = 6000 });
        // Copies the list with raised heights and leaves the shared one untouched, so a later
        // build doesn't raise it twice. GroundAt is asked before city.Build, so it must be able to
        // answer by then.
        eye.Add(new FreeEye { Outlooks = Array.ConvertAll(Outlooks, outlook => Raise(outlook, city)), Speed = 12 });
        city.Build(scene);
        // Only after city.Build can the hill be found; a scene without one is left as it is.
        scene.Find<MissingHill>()?.State = HillState.Park;
    }

    /// <summary>
    /// Raises the viewpoint and the point it looks at separately, each by the ground below itself,
    /// so the slope of the view changes on uneven land.
    /// </summary>
    private static Outlook Raise(Outlook outlook, CityScene city)
    {
        return outlook with { Place = AboveGround(outlook.Place), To = AboveGround(outlook.To) };

        // Ground below zero counts as zero: a height of 1.8 becomes 13.8 over ground at 12, but
        // stays 1.8 over ground at -3. The ground is looked up by X and Z, which don't change.
        Vector3 AboveGround(Vector3 place) => place with { Y = place.Y + Math.Max(0, city.GroundAt(new(place.X, place.Z))) };
    }
}
