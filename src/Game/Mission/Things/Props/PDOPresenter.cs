using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Navigation;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.NPC.Melee;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>
/// The scene object of a prop in an active sector. At rest it is only a collider, since the location draws the prop as an instance; its rigid body
/// and its own model are enabled when it comes loose.
/// </summary>
public sealed class PDOPresenter : Component, IWithID, ISolid
{
    private const float Drag = 0.2f, AngularDrag = 0.1f, MostSeparationSpeed = 2;

    /// <summary>
    /// Height of its mass, as a share of its own. It is below where a person runs into a bin, so that it tips over instead of sliding.
    /// </summary>
    private const float HeightOfMass = 0.38f;

    /// <summary>The same for a plant, whose roots hold its foot back: it falls away from what runs into it.</summary>
    private const float HeightOfRoots = 0.08f;

    /// <summary>
    /// How many times as high as wide a post is, the Y of its up vector between which a loose one leans on something, and the speed in metres a second at
    /// which its foot then slides away.
    /// </summary>
    private const float Slender = 8, Lying = 0.2f, Standing = 0.97f, SlideSpeed = 1.2f;

    /// <summary>
    /// The Y of its up vector above which a felled plant would come to stand on its foot again, heavy as that is, and the rate in radians a second at which it falls
    /// on instead.
    /// </summary>
    private const float Rising = 0.7f, FallRate = 1.2f;

    private PDOSource source = null!;
    private NavigationObstacle navMeshObstacle = null!;
    private ModelRenderer? lid;
    private readonly List<BoxCollider> otherSolids = [];

    public PseudoDynamicObject Prop { get; private set; } = null!;
    public int ID => Prop.ID;
    public bool HasGaps => Prop.Info.HasGaps;
    public Body Body { get; private set; } = null!;
    public BoxCollider Collider { get; private set; } = null!;
    public ModelRenderer Renderer { get; private set; } = null!;

    /// <summary>The second model, for a part that moves.</summary>
    public ModelRenderer Lid => lid ??= Renderer.Object.AddChild("Lid").Add(NewRenderer());

    /// <summary>Whether a vehicle has knocked it loose.</summary>
    internal bool IsRunOver => Object.Layer == World.Layers[MissionLayers.Debris];

    /// <summary>Makes an inactive presenter, for any prop.</summary>
    internal static PDOPresenter Create(Scene scene)
    {
        var root = scene.AddObject("Prop");
        root.IsActive = false;
        var source = BaseSource.AddTo<PDOSource>(root, Vector3.Zero, Vector3.One);
        return root.Add(new PDOPresenter
        {
            Body = root.Add(new Body { IsEnabled = false, Drag = Drag, AngularDrag = AngularDrag, SeparationLimit = MostSeparationSpeed }),
            Collider = root.Add(new BoxCollider()),
            Renderer = root.AddChild("Model").Add(NewRenderer()),
            source = source,
            navMeshObstacle = root.Add(new NavigationObstacle { IsEnabled = false }),
        });
    }

    private static ModelRenderer NewRenderer() => new() { IsEnabled = false, GivesWay = true, IsHull = true };

    /// <param name="blocksWays">False where the location has left the prop's room out of its ways already.</param>
    internal void Setup(PseudoDynamicObject prop, Vector3 position, Quaternion rotation, Vector3 scale, bool blocksWays)
    {
        Prop = prop;
        var size = prop.Info.Size * scale;
        var posts = prop.Info.Posts;
        var (sill, lintel) = prop.Info.Window is { MaxValue: > 0 } window ? (window.MinValue * scale.Y, window.MaxValue * scale.Y) : (size.Y, size.Y);
        var centre = posts[0] * scale + Vector3.UnitY * (size.Y / 2);
        Object.Layer = World.Layers[MissionLayers.Prop];
        Transform.Place(position, rotation);
        Renderer.Transform.Place(position, rotation);
        Renderer.Transform.LocalScale = scale;
        Shape(Collider, posts[0], 0, sill);
        (Body.Mass, Body.UsesGravity) = (prop.Info.BodyMass, prop.Info.Lift == 0);
        int others = posts.Length - (lintel < size.Y ? 0 : 1);
        while (otherSolids.Count < others) otherSolids.Add(Object.Add(new BoxCollider()));
        for (int i = 0; i < otherSolids.Count; i++)
        {
            otherSolids[i].IsEnabled = i < others;
            if (i >= others) continue;
            if (i + 1 < posts.Length) Shape(otherSolids[i], posts[i + 1], 0, size.Y);
            else Shape(otherSolids[i], posts[0], lintel, size.Y);
        }
        Body.CentreOfMass = Vector3.UnitY * (size.Y * (prop.Info.LeastMass > 0 ? HeightOfRoots : HeightOfMass));
        (navMeshObstacle.Size, navMeshObstacle.Centre, navMeshObstacle.IsEnabled) = (size, centre, blocksWays);
        source.Init(ID, Transform);
        source.SetCollider(size, centre);
        source.Object.IsActive = prop.Info.LeastMass == 0;
        Object.IsActive = true;

        void Shape(BoxCollider solid, Vector3 foot, float from, float to) => (solid.Size, solid.Centre, solid.Substance)
            = (size with { Y = to - from }, foot * scale + Vector3.UnitY * ((from + to) / 2), prop.Info.Substance);
    }

    /// <summary>Blocks the ways of a prop that stays where it is, though the location has given up its room.</summary>
    internal void BlockWays() => navMeshObstacle.IsEnabled = !Body.IsEnabled;

    internal void MakeDynamic() => (Body.IsEnabled, navMeshObstacle.IsEnabled) = (true, false);

    /// <summary>Lets a body go through it from now on, until it is put back.</summary>
    internal void LetPass(Body body)
    {
        foreach (var hull in body.Object.AllBelow<Collider>())
            foreach (var post in otherSolids.Prepend(Collider)) World.Physics.Ignore(post, hull);
    }

    internal void Release()
    {
        Object.IsActive = Body.IsEnabled = Renderer.IsEnabled = false;
        lid?.IsEnabled = false;
        if (Renderer.HasValues) Renderer.Values.Clear();
    }

    protected override void OnContact(in Contact contact) => Prop.OnContact(contact);

    protected override void OnContactStay(in Contact contact)
    {
        if (Body.IsEnabled)
        {
            SlideDown();
            if (Prop.Info.LeastMass > 0 && Transform.Up.Y > Rising) FallOn();
        }
        Prop.OnPressed(contact);
    }

    private void FallOn()
    {
        var way = Transform.Up.Flat();
        var axis = Vector3.Cross(Vector3.UnitY, way == Vector3.Zero ? Vector3.UnitX : way.Unit());
        Body.AngularVelocity += axis * MathF.Max(0, FallRate - Vector3.Dot(Body.AngularVelocity, axis));
    }

    /// <summary>Lets a post that leans on a house front slide to the ground: stiff as it is, its friction would hold it there for good.</summary>
    private void SlideDown()
    {
        var (up, size) = (Transform.Up, Collider.Size);
        if (size.Y < Slender * MathF.Max(size.X, size.Z) || MathF.Abs(up.Y) is < Lying or > Standing || Body.Velocity.Length() > SlideSpeed) return;
        Body.Velocity = Body.Velocity.WithY(MathF.Min(Body.Velocity.Y, 0)) - up.Flat().Unit() * (MathF.Sign(up.Y) * SlideSpeed / 2);
    }
}

/// <summary>The trigger by which attacks and grabs find a prop.</summary>
public sealed class PDOSource : BaseSource
{
    public override SourceOwnerType GetSourceOwnerType() => SourceOwnerType.PDO;
}
