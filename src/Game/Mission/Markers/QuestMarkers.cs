using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Markers;

/// <summary>Templates of all markers in the world.</summary>
internal static class QuestMarkers
{
    /// <summary>Paints the textures that the markers below need.</summary>
    private static readonly List<Func<MarkerPictures, Image>> Pictures = [];

    /// <summary>Flag at the start of a quest, whose pennant gets the quest's picture.</summary>
    public static Template StartPoint { get; } = Sign("Quest start", Light("mark-amber", 1) + Pennant("quest", Palette.Amber, size: 1.25f, height: 2.75f));

    public static Template Walk { get; } = Sign("Walk here", Light("mark-amber", 1));

    public static Template CashMachine { get; } = Sign("Cash machine", Light("mark-amber", 0.7f) + Pennant("money", Palette.Amber, size: 0.7f, height: 2.4f));

    public static Template Gym { get; } = Sign("Gym", Pennant("dumbbell", Palette.Amber, size: 0.7f, height: 2.2f));

    public static Template Arena { get; } = Sign("Arena", Light("mark-amber", 1) + Pennant("arena", Palette.Amber, size: 1, height: 2.5f));

    public static Template Casino { get; } = Sign("Casino", Light("mark-amber", 1) + Pennant("casino", Palette.Amber, size: 1, height: 2.5f));

    public static Template Drive { get; } = Sign("Drive here", Light("mark-amber", 3));

    public static Template Park { get; } = Sign("Park here", Light("mark-amber", 3) + Pennant("car", Palette.Amber, size: 1.8f, height: 3.6f));

    public static Template Finish { get; } = Sign("Finish", Light("mark-amber", 3) + Pennant("flag", Palette.Teal, size: 1.8f, height: 3.6f));

    /// <summary>Chequered line across a street.</summary>
    public static Template StartLine { get; } = Sign("Start line", Picture(pictures => pictures.Chequers(), (root, image) =>
    {
        var paint = root.AddChild("Paint");
        (paint.Transform.LocalPosition, paint.Transform.LocalRotation) = (Vector3.UnitY * 0.06f, Rotations.Euler(90, 0, 0));
        paint.Add(new SpriteRenderer { Image = image, Size = new(8, 1.6f), Facing = SpriteFacing.Fixed, Softness = 0, Order = -1 });
    }));

    /// <summary>Ring in the air, to fall or fly through.</summary>
    public static Template Ring { get; } = Sign("Ring", RingInAir(Palette.Amber));

    public static Template FinishRing { get; } = Sign("Finish ring", RingInAir(Palette.Teal));

    /// <summary>Arrow at a place to which something has to be brought.</summary>
    public static Template TargetArrow { get; } = Sign("Target arrow", Light("mark-amber", 2) + Pennant("down", Palette.Amber, size: 1.4f, height: 2));

    /// <summary>Points down at what is wanted.</summary>
    public static Template GreenArrow { get; } = Sign("Green arrow", Pennant("down", Palette.Teal, size: 1.4f, height: 0.7f));

    /// <summary>Points down at what has to go.</summary>
    public static Template RedArrow { get; } = Sign("Red arrow", Pennant("close", Palette.Red, size: 1.4f, height: 0.7f));

    /// <summary>Over a rival in a race. It is small, since the next checkpoint matters more.</summary>
    public static Template RivalArrow { get; } = Sign("Rival arrow", Pennant("car", Palette.Red, size: 0.75f, height: 0.3f));

    /// <summary>Arrow on what the Porter has to wreck.</summary>
    public static Template DestroyArrow { get; } = Sign("Destroy arrow", Pennant("target", Palette.Teal, size: 1.4f, height: 0.7f));

    /// <summary>Arrow on what the Porter has to move.</summary>
    public static Template MoveArrow { get; } = Sign("Move arrow", Pennant("magnet", Palette.Red, size: 1.4f, height: 0.7f));

    public static Template TaskArrow { get; } = Sign("Task arrow", root => root.Add(new QuestTaskArrow()));

    public static Template MiniBoss { get; } = Sign("Boss beacon", Light("mark-red", 3) + Pennant("enemy", Palette.Red, size: 2.6f, height: 6));

    public static Template PoliceBeacon { get; } = Sign("Police beacon", Light("mark-blue", 3) + Pennant("police", Palette.Blue, size: 2.6f, height: 6));

    /// <summary>Sign in the air where supplies come down.</summary>
    public static Template Supplies { get; } = Sign("Supplies here", Pennant("parcel", Palette.Amber, size: 4, height: 0));

    /// <summary>Has the textures painted behind the loading screen: the frame in which a marker first appears has no time for it.</summary>
    public static void Preload(World world)
    {
        var pictures = MarkerPictures.Of(world);
        world.Preload.Others(() => Pictures.ForEach(paint => paint(pictures)));
    }

    /// <summary>A marker on a layer of its own, so that a camera can leave it out.</summary>
    private static Template Sign(string name, Action<SceneObject> build) => new(name, root =>
    {
        root.Layer = root.World.Layers[MissionLayers.Marker];
        build(root);
    });

    private static Action<SceneObject> Light(string look, float scale)
        => root => root.Add(new MarkerLight { Effect = root.Add(new ParticleSystem { Plan = root.World.Effects.Get(look), Scale = scale }) });

    private static Action<SceneObject> RingInAir(Colour colour) => Picture(pictures => pictures.Ring(colour), (root, image) =>
    {
        var ring = root.AddChild("Ring");
        ring.Add(new SpriteRenderer { Image = image, Size = new(9), Facing = SpriteFacing.ToEye });
        ring.Add(new MarkerPulse { Bob = 0 });
    });

    private static Action<SceneObject> Pennant(string icon, Colour colour, float size, float height)
        => Picture(pictures => pictures.Banner(icon, colour), (root, image) =>
        {
            var pennant = root.AddChild("Pennant");
            pennant.Transform.LocalPosition = Vector3.UnitY * height;
            pennant.Add(new SpriteRenderer { Image = image, Size = new(size), Facing = SpriteFacing.Upright });
            pennant.Add(new MarkerPulse { Bob = size * 0.06f, Near = size * 6 });
        });

    private static Action<SceneObject> Picture(Func<MarkerPictures, Image> paint, Action<SceneObject, Image> add)
    {
        Pictures.Add(paint);
        return root => add(root, paint(MarkerPictures.Of(root.World)));
    }

    /// <summary>The light of a marker, which is on from its first frame.</summary>
    private sealed class MarkerLight : Component
    {
        public required ParticleSystem Effect { get; init; }

        protected override void OnFrame()
        {
            if (!Effect.IsPlaying) Effect.Simulate(1.5f);
        }
    }

    /// <summary>Lets a marker pulse and bob, also in a pause.</summary>
    private sealed class MarkerPulse : Component
    {
        private const double Seconds = 1.8;
        private const float Growth = 0.04f;

        private Vector3 rest;

        /// <summary>Metres up and down.</summary>
        public float Bob { get; init; }

        /// <summary>Metres from the eye within which it covers no more of the picture than there.</summary>
        public float Near { get; init; }

        protected override void OnCreate() => rest = Transform.LocalPosition;

        protected override void OnFrame()
        {
            float wave = (float)Math.Sin(Clock.UnscaledNow / Seconds * Math.Tau);
            float size = 1 + Growth * wave;
            if (Near > 0 && World.Picture.MainEye is { } eye) size *= Math.Min(1, Vector3.Distance(eye.Transform.Position, Transform.Position) / Near);
            (Transform.LocalPosition, Transform.LocalScale) = (rest + Vector3.UnitY * Bob * wave, new(size));
        }
    }
}
