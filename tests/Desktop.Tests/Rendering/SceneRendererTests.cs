/*
 * Draws tiny scenes with a real SceneRenderer in the shared window and judges them by pixels, draw
 * calls and logged errors. The constructor puts an eye at the origin, looking along z, and a red
 * square four units before it. A test changes that scene and calls Take, which runs one frame of
 * the world, prepares and draws it and returns the middle pixel for IsRed; Redness measures the
 * whole picture instead. World and objects are new for each case, but window and GL context are
 * shared, so each test disposes its renderer before the next begins.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Desktop.Rendering;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Windows;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Logging;
using Halyard.Engine.Maths;
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Tests.Rendering;

/// <summary>Small pictures of a box before the sky, whose middle pixel tells what happened.</summary>
[Collection(WindowTests.Name)]
public sealed class SceneRendererTests : IDisposable
{
    /// <summary>
    /// Prepare and the reading of pixels use the same size, so the pixel at 32, 18 is the middle of
    /// what was drawn.
    /// </summary>
    private const int Width = 64, Height = 36;

    /// <summary>
    /// Window and context belong to the fixture, so Dispose leaves them alone. The world and the
    /// folder of faulty shaders belong to the test.
    /// </summary>
    private readonly GameWindow window;
    private readonly GL gl;
    private readonly World world = new();
    private readonly SceneObject eye;
    private readonly SceneObject box;
    /// <summary>
    /// Null until Break has made the folder, which is also how Dispose knows whether there is one
    /// to delete.
    /// </summary>
    private string? brokenShaders;

    public SceneRendererTests(OneWindow shared)
    {
        (window, gl) = (shared.Window, shared.Window.Gl);
        // The scene builds nothing itself, so the world holds what this constructor and the test
        // add.
        world.Scenes.Register(new("Test", _ => { }));
        world.Scenes.Load("Test", LoadMode.Alone);
        eye = world.Scenes.Active.AddObject("Eye");
        eye.Add<Eye>();
        box = world.Scenes.Active.AddObject("Box");
        box.Transform.Position = new(0, 0, 4);
        box.Add(new ModelRenderer { Model = RedBox(picture: null) });
        // The plain base for the tests. Those that need shadows, half-transparent things or other
        // effects set a quality of their own.
        world.Picture.Quality = PictureQuality.Low with { Smoothing = false };
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_thing_is_seen_where_it_stands_and_only_there(bool isFull)
    {
        if (isFull) world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        using var renderer = new SceneRenderer(gl, world);
        Assert.True(IsRed(Take(renderer)));
        // Four units behind the eye. One renderer goes through all four states, so a place or a
        // visibility that it kept from the frame before would show.
        box.Transform.Position = new(0, 0, -4);
        Assert.False(IsRed(Take(renderer)));
        box.Transform.Position = new(0, 0, 4);
        Assert.True(IsRed(Take(renderer)));
        box.IsActive = false;
        Assert.False(IsRed(Take(renderer)));
    }

    [Fact]
    public void What_stops_all_at_once_is_seen_where_it_stands()
    {
        // Without gravity the velocity set below is what moves it, and the box stays at the height
        // of the eye.
        var body = box.Add(new Body { UsesGravity = false });
        box.Add(new BoxCollider { Size = Vector3.One });
        using var renderer = new SceneRenderer(gl, world);
        for (int frame = 0; frame < 8; frame++)
        {
            // 300 units a second are some 6 in a frame of 0.02 seconds, far more than the width of
            // the box, so a picture that lags behind by one frame misses it.
            body.Velocity = Vector3.UnitX * 300;
            Take(renderer);
            body.Velocity = Vector3.Zero;
            Take(renderer);
            Take(renderer);
            // The eye goes to where the transform says that the box is, four units before it. Were
            // the box drawn at an earlier place along its way, the middle pixel would show sky.
            eye.Transform.Position = box.Transform.Position with { Z = 0 };
            Assert.True(IsRed(Take(renderer)));
        }
    }

    /// <summary>As in a window: a frame is prepared while the last quality's pipelines still stand.</summary>
    [Fact]
    public void Quality_can_change_between_any_two_frames_in_a_row()
    {
        var usual = PictureQuality.High with { ShadowSize = 128 };
        // Switches many effects off at once, so that the step to it and the step back to the usual
        // quality take away and bring back their pipelines together.
        var bare = usual with
        {
            Reflections = false, LampShadows = 0, Smoothing = false, Bloom = false, ContactTaps = 0, ShaftSteps = 0, WaterMirrors = false,
            EyeAdapts = false, Decals = false,
        };
        using var renderer = new SceneRenderer(gl, world);
        // Goes from the usual quality through the levels in their order to the bare one and back.
        foreach (var quality in (PictureQuality[])[usual, .. PictureQuality.Levels, bare, usual])
        {
            world.Picture.Quality = quality with { ShadowSize = 128 };
            // Two frames for each quality: the one right after the change and the one that follows
            // it. The box has to be seen in both, and a failure names the quality.
            for (int frame = 0; frame < 2; frame++) Assert.True(IsRed(Take(renderer)), quality.ToString());
        }
        Assert.Empty(Errors());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_picture_is_whole_though_it_was_prepared_in_pieces(bool isFull)
    {
        if (isFull) world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        using var renderer = new SceneRenderer(gl, world) { IsWatched = true };
        // PrepareFirst returns true as long as there is more to do. The bound of 1000 ends a
        // preparation that would go on for ever, and the range below then fails, as it does when
        // nothing was prepared in pieces.
        int pieces = 0;
        while (renderer.PrepareFirst(Width, Height) && pieces < 1000) pieces++;
        Assert.InRange(pieces, 1, 999);
        Assert.True(IsRed(Take(renderer)));
        Assert.Empty(Errors());
    }

    /// <summary>Until the driver has compiled what it needs, the pictures before go on, whether or not there is a second context for that.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Another_quality_comes_without_a_standstill_while_somebody_plays(bool isShared)
    {
        // Counts how often the renderer asks for a second context. Once is enough for however many
        // pictures the change takes, even when the answer is null.
        int shares = 0;
        using var renderer = new SceneRenderer(gl, world, share: Share) { IsWatched = true };
        Assert.True(IsRed(Take(renderer)));
        // The draw calls of the low quality are the measure for which quality a picture has: the
        // medium one needs more than one call beyond them.
        int plain = renderer.DrawCalls, pending = 0;
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        // As long as the quality is pending, a picture has to show the box with the few calls of
        // the old one. The first picture with more calls has to be the one after which nothing is
        // pending.
        do
        {
            Assert.True(IsRed(Take(renderer)));
            // One more may be a shadow that the coming mirrors show.
            Assert.Equal(world.Picture.IsQualityPending, renderer.DrawCalls <= plain + 1);
        }
        while (world.Picture.IsQualityPending && ++pending < 10_000);
        // At least one picture was drawn while the new quality was pending, and it came before the
        // bound.
        Assert.InRange(pending, 1, 9999);
        Assert.Equal(1, shares);
        Assert.Empty(Errors());

        SharedContext? Share()
        {
            shares++;
            // Null stands for a driver that gives no second context; the renderer then has to
            // manage with its own.
            return isShared ? window.Share() : null;
        }
    }

    [Fact]
    public void A_game_can_end_while_another_quality_is_compiled()
    {
        using (var renderer = new SceneRenderer(gl, world, share: window.Share) { IsWatched = true })
        {
            Take(renderer);
            world.Picture.Quality = PictureQuality.High with { ShadowSize = 256 };
            Take(renderer);
            // Makes sure that the renderer is disposed in the middle of the change. Otherwise the
            // rest would prove nothing.
            Assert.True(world.Picture.IsQualityPending);
        }
        // A new renderer on the same context has to draw as usual, and the one before may not
        // leave an error in the context.
        using var next = new SceneRenderer(gl, world);
        Assert.True(IsRed(Take(next)));
        Assert.Equal(GLEnum.NoError, gl.GetError());
    }

    /// <summary>The box lies in the second of three cells, between two specks.</summary>
    [Theory]
    [InlineData(0b000, 0, 400, true)]
    [InlineData(0b101, 0, 4, true)]
    [InlineData(0b010, 0, 4, false)]
    [InlineData(0b000, MeshCells.Grains - 1, 4, true)]
    [InlineData(0b000, MeshCells.Grains - 1, 400, false)]
    public void Of_a_mesh_in_cells_the_hidden_and_the_too_fine_are_left_out(int hidden, int grain, float distance, bool isSeen)
    {
        // A key is the number of the cell times Grains plus the grain. RedBox makes four
        // triangles, and the first and third, which form the square, get cell 1. The speck between
        // them gets cell 2 and the last one cell 0. So bit 1 of the hidden cells hides the square,
        // and 0b101 hides just the two specks.
        byte key = (byte)(MeshCells.Grains + grain);
        box.Get<ModelRenderer>().Model = RedBox(picture: null, keys: [key, 2 * MeshCells.Grains, key, 0]);
        box.Get<ModelRenderer>().HiddenCells = (ulong)hidden;
        box.Transform.Position = new(0, 0, distance);
        // The scale grows with the distance, 1 at 4 and 100 at 400, so the square covers the same
        // part of the picture, and what differs is how far away it is.
        box.Transform.LocalScale = new(distance / 4);
        using var renderer = new SceneRenderer(gl, world);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    [Theory]
    [InlineData(false, 0.5f, 1, 80, true)]
    [InlineData(true, 0.5f, 1, 80, true)]
    [InlineData(false, 0.5f, 12, 80, false)]
    [InlineData(false, 1.5f, 12, 80, true)]
    [InlineData(false, 0.5f, 1, 0, false)]
    public void A_rim_light_shows_where_the_surface_turns_away_and_a_faint_one_only_by_night(bool isFull, float strength, float hour, float turn, bool isSeen)
    {
        world.Picture.Hour = hour;
        if (isFull) world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        box.Transform.Rotation = Rotations.Yaw(turn);
        // A green edge on a red box, with the strength as the fourth number. At 0.5 it shows at
        // hour 1 but not at 12, and 1.5 shows at 12 as well. Unturned, the surface faces the eye
        // and has no rim in the middle.
        box.Get<ModelRenderer>().Values.Set(LookNames.Edge, new Vector4(0, 1, 0, strength));
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        var pixel = Take(renderer);
        // Green above red means that the rim light outweighs the paint.
        Assert.Equal(isSeen, pixel[1] > pixel[0]);
    }

    [Fact]
    public void An_outfit_exchanges_colours_of_one_person_alone()
    {
        var person = world.Models.Get("people/skin_type_civilian_m_v1");
        var chest = new Vector3(0, 1.2f, 0);
        // Subtracting the height of the chest brings it to the height of the eye, one unit ahead.
        // The twin stands behind with his at three, so the middle pixel shows the first person.
        box.Transform.Position = new Vector3(0, 0, 1) - chest;
        var shown = box.Get<ModelRenderer>();
        shown.Model = person;
        var twin = world.Scenes.Active.AddObject("Twin");
        twin.Transform.Position = new Vector3(0, 0, 3) - chest;
        var behind = twin.Add(new ModelRenderer { Model = person });
        using var renderer = new SceneRenderer(gl, world);
        var modelled = Settled();

        // Both share one model, so a colour that was changed in the model and not for one person
        // would show here.
        behind.Outfit = 1;
        // The distances are in steps of a colour channel, 0 to 255: below 8 counts as the same
        // colour, above 30 as another.
        Assert.True(Vector3.Distance(modelled, Settled()) < 8);
        shown.Outfit = 1;
        Assert.True(Vector3.Distance(modelled, Settled()) > 30);
        // The number after the last outfit brings the modelled colours back.
        shown.Outfit = person.Outfits.Length;
        Assert.True(Vector3.Distance(modelled, Settled()) < 8);

        Vector3 Settled()
        {
            Take(renderer);
            var pixel = Take(renderer);
            return new(pixel[0], pixel[1], pixel[2]);
        }
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(0.4f, false)]
    public void A_trunk_is_gone_before_the_eye_gets_into_it(float distance, bool isSeen)
    {
        box.IsActive = false;
        // The first number of Stem is the thickness of the trunk. The square would fill the middle
        // at either distance, so when it is missing at 0.4 it was left out on purpose.
        var trunk = new CopiesRenderer { Model = RedBox(picture: null), Places = [Matrix4x4.CreateTranslation(0, 0, distance)], Stem = new(0.3f, 1) };
        world.Scenes.Active.AddObject("Trees").Add(trunk);
        using var renderer = new SceneRenderer(gl, world);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    /// <summary>The vehicle stands far aside of the crown, which hides only what is aimed at.</summary>
    [Theory]
    [InlineData(false, 5, true)]
    [InlineData(true, 5, false)]
    [InlineData(true, 20, true)]
    public void A_crown_gives_way_to_whoever_aims_past_it_from_near(bool aims, float distance, bool isSeen)
    {
        box.IsActive = false;
        var flat = RedBox(picture: null);
        // The bounds reach one unit to each side, which gives the flat square the volume of a
        // crown for the decision, while its picture stays easy to judge.
        var crown = new Model
        {
            Name = "Crown", Nodes = flat.Nodes, Parts = flat.Parts, Materials = flat.Materials, Bounds = new(-Vector3.One, Vector3.One),
        };
        world.Scenes.Active.AddObject("Trees").Add(new CopiesRenderer
        {
            Model = crown, Places = [Matrix4x4.CreateTranslation(0.5f, -0.5f, distance)], Stem = new(0.1f, 0.1f),
        });
        // The line to the vehicle leads far to the left, so without an aim nothing is in the way.
        // The aim is 12 straight ahead: a crown at 5 lies before it and goes, one at 20 lies
        // beyond it and stays.
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Tank"), new(-6, 0, 8), 1) { Aim = aims ? new(0, 0, 12) : null };
        using var renderer = new SceneRenderer(gl, world);
        // 15 pictures are 0.3 seconds, which gives a fade the time to end before the one that is
        // judged.
        for (int i = 0; i < 15; i++) Take(renderer);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    [Theory, InlineData(2.2f, false), InlineData(12, true)]
    public void A_crown_is_gone_before_a_fast_eye_reaches_it(float last, bool isSeen)
    {
        box.IsActive = false;
        // 40 units a second in frames of 0.02 seconds make 0.8 a picture.
        const float step = 40 * 0.02f;
        const int pictures = 20;
        var flat = RedBox(picture: null);
        var crown = new Model { Name = "Crown", Nodes = flat.Nodes, Parts = flat.Parts, Materials = flat.Materials, Bounds = new(-Vector3.One, Vector3.One) };
        world.Scenes.Active.AddObject("Trees").Add(new CopiesRenderer { Model = crown, Places = [Matrix4x4.Identity], Stem = new(0.1f, 0.1f) });
        var hero = world.Scenes.Active.AddObject("Hero");
        using var renderer = new SceneRenderer(gl, world);
        bool isRed = false;
        // The eye starts 16 units further back, 20 steps of 0.8, and the last picture, at i = 0,
        // is the one judged. With 2.2 it comes from 18.2 units away, so the crown has to vanish
        // during the approach.
        for (int i = pictures; i >= 0; i--)
        {
            eye.Transform.Position = new(0, 0, -last - i * step);
            // The hero stays four units ahead of the eye. At the end of the near case he is 1.8
            // beyond the crown, and in the far case still 8 before it.
            world.Picture.MainEye!.Follows = new(hero, eye.Transform.Position + new Vector3(0, 0, 4), 1);
            isRed = IsRed(Take(renderer));
        }
        Assert.Equal(isSeen, isRed);
    }

    /// <summary>The eye looks down on it, and the hero stands far aside.</summary>
    [Theory]
    [InlineData(0.9f, false)]
    [InlineData(2.5f, true)]
    public void A_crate_is_not_drawn_at_all_right_before_the_eye(float distance, bool isSeen)
    {
        box.IsActive = false;
        var eye = world.Picture.MainEye!;
        eye.Transform.Rotation = Rotations.Euler(45, 0, 0);
        // On the line of sight, which leads down at 45 degrees, so the crate is in the middle of
        // the picture at either distance.
        var place = eye.Transform.Position + eye.Transform.Forward * distance;
        world.Scenes.Active.AddObject("Crates").Add(new CopiesRenderer { Model = RedBox(picture: null), Places = [Matrix4x4.CreateTranslation(place)] });
        eye.Follows = new(world.Scenes.Active.AddObject("Hero"), new(8, 0, 1), 1);
        using var renderer = new SceneRenderer(gl, world);
        const int pictures = 8;
        // None or all of the eight: a near crate is missing from the first picture on and does not
        // fade, and a farther one is not touched.
        Assert.Equal(isSeen ? pictures : 0, Enumerable.Range(0, pictures).Count(_ => IsRed(Take(renderer))));
    }

    /// <summary>The eye looks over its lower half, which would hide the feet of whoever stands behind it.</summary>
    [Theory, InlineData(5, true), InlineData(6.5f, false)]
    public void A_machine_stays_while_the_hero_stands_on_it(float hero, bool isSeen)
    {
        box.IsActive = false;
        var flat = RedBox(picture: null);
        // Its top is at -0.1, just below the eye, and it reaches from 4 to 6 along z. A hero at 5
        // stands on it; one at 6.5 stands behind it, and it has to go. The square that is drawn
        // reaches above these bounds, so that the middle pixel can tell.
        var machine = new Model
        {
            Name = "Machine", Nodes = flat.Nodes, Parts = flat.Parts, Materials = flat.Materials, Bounds = new(new(-1, -1.5f, -1), new(1, -0.1f, 1)),
        };
        world.Scenes.Active.AddObject("Machines").Add(new CopiesRenderer { Model = machine, Places = [Matrix4x4.CreateTranslation(0, 0, 5)] });
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(0, 0, hero), 1);
        using var renderer = new SceneRenderer(gl, world);
        for (int i = 0; i < 15; i++) Take(renderer);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    /// <summary>It hangs across the picture four metres ahead, and the hero stands beside the view.</summary>
    [Theory, InlineData(2, false, true), InlineData(4, false, false), InlineData(2, true, false)]
    public void An_awning_is_gone_up_to_the_hero_and_beyond_him_for_an_eye_within_the_house(float hero, bool isWithin, bool isSeen)
    {
        box.IsActive = false;
        var awning = world.Scenes.Active.AddObject("Awning");
        awning.Transform.Position = new(0, 0, 4);
        awning.Add(new ModelRenderer { Model = RedBox(picture: null), GivesWay = true, IsCloth = true });
        // The first number is how far the hero is both aside and ahead. At 2 he is nearer than the
        // awning, which stays. At 4 he is as far as it is, and it goes. For an eye in the house it
        // goes even with him at 2.
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(hero, 0, hero), 1) { IsSeenFromHouse = isWithin };
        using var renderer = new SceneRenderer(gl, world);
        for (int i = 0; i < 4; i++) Take(renderer);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    /// <summary>
    /// It stands out from the wall before which the hero stands, beside him, or is part of a house across the street. The eye looks out of his house.
    /// </summary>
    [Theory, InlineData(4.5f, false), InlineData(2, true)]
    public void What_is_fixed_to_the_wall_before_a_camera_in_a_house_goes_with_that_wall(float wall, bool isSeen)
    {
        box.IsActive = false;
        var house = world.Scenes.Active.AddObject("House");
        house.Transform.Position = new(0, 0, 5);
        house.Add(new ModelRenderer { Model = RedBox(picture: null), OwnsModel = true });
        // The front of the house is a plane across z at the given distance. With 4.5 the thing at
        // 5 is half a unit from it and counts as fixed to it. With 2 it is three units away and
        // belongs to another house.
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(3, 0, 2), 0.5f)
        {
            IsSeenFromHouse = true, FrontOfHouse = new(Vector3.UnitZ, -wall),
        };
        using var renderer = new SceneRenderer(gl, world);
        for (int i = 0; i < 4; i++) Take(renderer);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    /// <summary>The eye has stepped into a house, and the hero stands aside.</summary>
    [Theory]
    [InlineData(0, false, true)]
    [InlineData(0, true, false)]
    [InlineData(180, false, false)]
    public void From_within_a_house_its_whole_front_is_gone_and_all_backs_of_walls_but_no_other_front(float turned, bool isFrontOfHouse, bool isSeen)
    {
        box.IsActive = false;
        var house = world.Scenes.Active.AddObject("House");
        // Turned by 180 degrees it shows the eye its back.
        house.Transform.Place(new(0, 0, 3), Rotations.Yaw(turned));
        // A front takes its colour from the picture alone.
        var paint = new Image { Name = "Paint", Width = 1, Height = 1, Pixels = [220, 20, 15, 255] };
        var model = RedBox(paint, surface: Surface.Facade);
        // RedBox makes its material two-sided, and a two-sided wall would have no back to leave
        // out.
        model.Materials[0].IsTwoSided = false;
        house.Add(new ModelRenderer { Model = model, OwnsModel = true });
        // With the plane at 3, where the wall stands, the wall is the front of his own house and
        // goes. Without a plane it is another house's front, which is kept, unless its back is
        // turned.
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(3, 0, 5), 0.5f)
        {
            IsSeenFromHouse = true, KeepsOtherFronts = true, FrontOfHouse = isFrontOfHouse ? new(Vector3.UnitZ, -3) : null,
        };
        using var renderer = new SceneRenderer(gl, world);
        for (int i = 0; i < 4; i++) Take(renderer);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    /// <summary>Only a thick trunk is too near. The hero stands aside.</summary>
    [Theory, InlineData(0.5f, false), InlineData(0.1f, true)]
    public void A_grating_goes_with_the_tree_that_rises_from_it(float trunk, bool isSeen)
    {
        box.IsActive = false;
        var flat = RedBox(picture: null);
        var grating = new Model
        {
            Name = "Grating", Nodes = flat.Nodes, Parts = flat.Parts, Materials = flat.Materials, Bounds = new(new(-1, -0.1f, -0.1f), new(1, 0, 0.1f)),
        };
        // It has bounds but no parts, so it draws nothing itself, and red in the middle can come
        // only from the grating.
        var tree = new Model { Name = "Tree", Nodes = flat.Nodes, Parts = [], Materials = [], Bounds = new(new(-1, 0, -1), new(1, 5, 1)) };
        Matrix4x4[] places = [Matrix4x4.CreateTranslation(0, 0, 4)];
        // Grating and tree have the same places, which is what makes them belong together here.
        world.Scenes.Active.AddObject("Gratings").Add(new CopiesRenderer { Model = grating, Places = places });
        // A trunk of 0.5 is too near to the eye and takes the grating with it; one of 0.1 leaves
        // both.
        world.Scenes.Active.AddObject("Trees").Add(new CopiesRenderer { Model = tree, Places = places, Stem = new(trunk, 4) });
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(4, 0, 8), 1);
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    /// <summary>Only the table is too near. The guest holds his hand into the middle of the picture.</summary>
    [Theory, InlineData(0.5f, false), InlineData(1.4f, true)]
    public void A_guest_goes_with_his_table_and_a_passer_by_stays(float away, bool isSeen)
    {
        box.IsActive = false;
        var flat = RedBox(picture: null);
        // Without parts the table is not drawn. At x = 1.3 its bounds begin 0.7 beside the eye,
        // near enough for it to go.
        var table = new Model { Name = "Table", Nodes = flat.Nodes, Parts = [], Materials = [], Bounds = new(new(-0.6f, 0, -0.6f), new(0.6f, 1.1f, 0.6f)) };
        world.Scenes.Active.AddObject("Tables").Add(new CopiesRenderer { Model = table, Places = [Matrix4x4.CreateTranslation(1.3f, -1, 0.5f)] });
        var guest = world.Scenes.Active.AddObject("Guest");
        // At 0.5 from the middle of the table he is within its bounds, which reach 0.6, and counts
        // as its guest. At 1.4 he is outside and a passer-by.
        guest.Transform.Position = new(1.3f + away, -1, 0.5f);
        // The hand takes the fade of its root, the guest, so the middle pixel tells what became of
        // him although he stands aside.
        guest.AddChild("Hand").Add(new ModelRenderer { Model = flat, FadesWithRoot = true }).Transform.Position = new(0, 0, 4);
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(-4, 0, 8), 1);
        using var renderer = new SceneRenderer(gl, world);
        const int pictures = 8;
        int seen = Enumerable.Range(0, pictures).Count(_ => IsRed(Take(renderer)));
        // A fade may take some pictures, so the majority of the eight decides.
        Assert.Equal(isSeen, seen > pictures / 2);
    }

    /// <summary>Only the post is near the eye. The hero stands far aside.</summary>
    [Theory, InlineData(true, false), InlineData(false, true)]
    public void A_lamp_goes_with_the_post_that_it_hangs_on(bool hangs, bool isSeen)
    {
        box.IsActive = false;
        var lamp = RedBox(picture: null);
        // The bounds are relative to the place of the lamp at z = 4, so the post reaches from -0.5
        // to 0.5 around the eye. It has no parts and is not drawn itself.
        var post = new Model { Name = "Post", Nodes = lamp.Nodes, Parts = [], Materials = [], Bounds = new(new(-0.5f, -0.5f, -4.5f), new(0.5f, 0.5f, -3.5f)) };
        world.Scenes.Active.AddObject("Lamps").Add(new CopiesRenderer
        {
            Model = lamp, Places = [Matrix4x4.CreateTranslation(0, 0, 4)], HangsOn = hangs ? post : null,
        });
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(8, 0, 1), 1);
        using var renderer = new SceneRenderer(gl, world);
        // Judged in the very first picture, so lamp and post have to be decided together from the
        // start.
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    /// <summary>The last cases are two-wheelers: behind a driver they go wherever they are near the eye.</summary>
    [Theory]
    [InlineData(0, 8, false, 0.25f, 0.65f)]
    [InlineData(0, 2.5f, false, 0.95f, 1.05f)]
    [InlineData(5, 8, false, 0.95f, 1.05f)]
    [InlineData(-3, 8, false, 0.95f, 1.05f)]
    [InlineData(0, 8, true, 0.95f, 1.05f)]
    [InlineData(0, 8, false, 0.25f, 0.65f, 3.2f)]
    [InlineData(0, 8, false, 0.95f, 1.05f, 8)]
    [InlineData(0, 8, false, 0.95f, 1.05f, 0, true)]
    [InlineData(0, 8, false, 0.25f, 0.65f, 0, false, 1)]
    [InlineData(1.8f, 8, false, 0.95f, 1.05f, 0, false, 1)]
    [InlineData(5, 8, false, 0, 0, 0, false, 1, true)]
    public void A_car_turns_see_through_only_where_it_hides_whom_the_eye_follows_or_lies_right_below_the_view_of_him(float x, float z, bool isHisOwn,
        float least, float most, float y = 0, bool hasJustLeftIt = false, float width = 2, bool isDriver = false)
    {
        // The box is a mere root here. Its child is what is seen, and the box stands for the whole
        // car when it is named as followed or as company.
        box.Get<ModelRenderer>().IsEnabled = false;
        var car = box.AddChild("Car");
        car.Add(new ModelRenderer { Model = RedBox(picture: null), GivesWay = true, IsHull = true, Hull = new(new(-width / 2, -1, 0), new(width / 2, 1, 0)) });
        var hero = isHisOwn ? box : world.Scenes.Active.AddObject("Hero");
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256, Smoothing = false };
        using var renderer = new SceneRenderer(gl, world);
        // Taken before the eye follows anybody, as the measure for a whole car. The share below is
        // then free of the size and the light of the picture.
        float whole = Redness(renderer);
        // A front marks him as the driver of something. The last case lies far beside the line and
        // still vanishes, because a two-wheeler near the eye goes for a driver.
        Vector3? front = isDriver ? new(x, y, z + 1) : null;
        // The car stands at 4, half way to a hero at 8, so the line to him passes it at half his x
        // and y. For x = 5 that is 2.5, well beside a half width of 1. For y = 3.2 it is 1.6, a
        // little above the roof at 1, and the car still fades; for y = 8 it is 4, and the car
        // stays whole. A hero at 2.5 stands before it.
        world.Picture.MainEye!.Follows = new(hero, new(x, y, z), 1) { Company = hasJustLeftIt ? box : null, Front = front };
        Assert.InRange(Redness(renderer) / whole, least, most);
    }

    /// <summary>The car hangs between the two, so far above the line of sight.</summary>
    [Theory, InlineData(0, 0.1f, 0.6f), InlineData(2.2f, 0.95f, 1.05f)]
    public void A_car_that_he_carries_turns_see_through_where_it_hides_him_and_is_whole_over_his_head(float above, float least, float most)
    {
        box.Get<ModelRenderer>().IsEnabled = false;
        box.AddChild("Car").Add(new ModelRenderer { Model = RedBox(picture: null), GivesWay = true, IsHull = true, Hull = new(-Vector3.One, Vector3.One) });
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256, Smoothing = false };
        using var renderer = new SceneRenderer(gl, world);
        float whole = Redness(renderer);
        // The car is half way to him, so the line passes it at -above. With 2.2 its lower edge,
        // one unit below its middle, is still 1.2 above the line.
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(0, -above * 2, 8), 1) { Load = box };
        Assert.InRange(Redness(renderer) / whole, least, most);
    }

    /// <summary>The line to the middle of his own car passes it either way; the last is a motorbike at its bumper.</summary>
    [Theory, InlineData(2.6f, 8, 2, false), InlineData(2.6f, 5, 2, true), InlineData(0, 6.2f, 1, false)]
    public void A_car_behind_the_driver_s_own_fades_where_it_hides_a_side_of_that_and_one_alongside_stays(float x, float z, float half, bool isSeen)
    {
        box.Get<ModelRenderer>().IsEnabled = false;
        box.AddChild("Car").Add(new ModelRenderer { Model = RedBox(picture: null), GivesWay = true, IsHull = true, Hull = new(new(-1, -1, 0), new(1, 1, 0)) });
        // The middle line passes the other car at x = 1.3 in the first case and 2.08 in the
        // second, beside its half width of 1. What decides is the back of his own car: at 8 - 2 =
        // 6 it is behind the other car at 4, which hides it, and at 5 - 2 = 3 the two are side by
        // side.
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Own"), new(x, 0, z), 1) { Front = new(x, 0, z + half) };
        using var renderer = new SceneRenderer(gl, world);
        const int pictures = 8;
        int seen = Enumerable.Range(0, pictures).Count(_ => IsRed(Take(renderer)));
        Assert.Equal(isSeen, seen > pictures / 2);
    }

    /// <summary>The car stands aside of the middle of the picture, in which its light hangs, or sits its driver.</summary>
    [Theory]
    [InlineData(false, true, false)]
    [InlineData(false, false, true)]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    public void The_light_and_the_driver_of_a_car_go_with_it(bool isStaged, bool isInTheWay, bool isSeen)
    {
        box.IsActive = false;
        var car = world.Scenes.Active.AddObject("Car");
        // Before the car, as it may be drawn first.
        var part = car.AddChild("Part");
        part.Transform.Position = new(0, 0, 4);
        // The driver is a model that fades with its root, the light a sprite without such a mark.
        // Both have to follow the hull beside them.
        part.Add<Renderer>(isStaged ? new ModelRenderer { Model = RedBox(picture: null), FadesWithRoot = true }
            : new SpriteRenderer { Colour = new(0.8f, 0.05f, 0.04f, 1), Size = new(0.9f) });
        var hull = car.AddChild("Hull").Add(new ModelRenderer { Model = RedBox(picture: null), GivesWay = true, IsHull = true });
        hull.Transform.Position = new(2, 0, 4);
        // The line to the side passes z = 4 at x = 2 or -2. The hull reaches from 1 to 3, so the
        // first goes through it and the second misses it, while the part in the middle is not on
        // the line in either case.
        float side = isInTheWay ? 4 : -4;
        // A staged picture has a stretch to keep free instead of somebody to follow.
        if (isStaged) world.Picture.MainEye!.KeepsFree = new(Vector3.Zero, new(side, 0, 8), 0.4f);
        else world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(side, 0, 8), 1);
        using var renderer = new SceneRenderer(gl, world);
        const int pictures = 8;
        int seen = Enumerable.Range(0, pictures).Count(_ => IsRed(Take(renderer)));
        // All eight or none: the part has to go with the hull from the first picture on.
        Assert.Equal(isSeen ? pictures : 0, seen);
    }

    /// <summary>The lid is in the middle of the picture, and only the chest can be between the eye and the hero at its edge.</summary>
    [Theory, InlineData(2, false), InlineData(-2, true)]
    public void An_open_lid_goes_with_its_chest(float chest, bool isSeen)
    {
        box.IsActive = false;
        var prop = world.Scenes.Active.AddObject("Prop");
        // The second part, at 0, is the lid. The line to the hero passes z = 4 at x = 2, so it
        // meets a chest at 2 and misses one at -2. Both parts belong to one prop, and what is
        // decided for the chest has to hold for the lid.
        foreach (float x in (float[])[chest, 0])
        {
            var part = prop.AddChild("Part").Add(new ModelRenderer { Model = RedBox(picture: null), GivesWay = true, IsHull = true });
            part.Transform.Position = new(x, 0, 4);
        }
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(4, 0, 8), 1);
        using var renderer = new SceneRenderer(gl, world);
        const int pictures = 8;
        int seen = Enumerable.Range(0, pictures).Count(_ => IsRed(Take(renderer)));
        Assert.Equal(isSeen, seen > pictures / 2);
    }

    /// <summary>The eye looks along z at the height of his belt. What he carries stands in the middle of the picture, at arm's length, and fades with him.</summary>
    [Theory]
    [InlineData(0, 4, 8, false)]
    [InlineData(0.9f, 4, 8, true)]
    [InlineData(0.9f, 4, 8, false, 5)]
    [InlineData(0, 7.5f, 8, true, 1, 6)]
    [InlineData(0, 7.45f, 8, false, 1, 6)]
    [InlineData(0, 10, 8, true, 1, 9)]
    [InlineData(0.7f, 0.2f, 8, false, 1, 2)]
    [InlineData(1.4f, 0.2f, 8, true, 1, 1.55f)]
    [InlineData(1.4f, 0.2f, 8, false, 1, 1.05f)]
    public void A_person_fades_with_what_he_carries_between_eye_and_hero_and_right_beside_the_eye_and_the_larger_he_is_the_sooner(float x, float z,
        float hero, bool isSeen, float size = 1, float away = 3)
    {
        box.IsActive = false;
        var person = world.Scenes.Active.AddObject("Person");
        // With z = 4 he is in the way on the line itself, but not at 0.9 beside it, unless what he
        // carries is five times as large. At 7.5 he is close enough to a hero at 8 to stay, at
        // 7.45 he is not, and at 10 he is behind him.
        person.Transform.Position = new(x, -1, z);
        var carried = person.AddChild("Bag").Add(new ModelRenderer { Model = RedBox(picture: null), FadesWithRoot = true });
        (carried.Transform.Position, carried.Transform.LocalScale) = (new(0, 0, away), new(size));
        // The cases with z = 0.2 are about the eye and not the hero: 0.7 beside it he goes, and at
        // 1.4 it depends on how near the carried thing is, 1.55 or 1.05 units ahead.
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(0, 0, hero), 1);
        using var renderer = new SceneRenderer(gl, world);
        const int pictures = 8;
        int seen = Enumerable.Range(0, pictures).Count(_ => IsRed(Take(renderer)));
        // More than half of the eight pictures, since a fade may take a few of them.
        Assert.Equal(isSeen, seen > pictures / 2);
    }

    /// <summary>The hero stands to the left, as while he aims. Both people are as near to the eye, and hold a hand into the middle of the picture.</summary>
    [Theory, InlineData(0.2f, 1.6f, false), InlineData(1.1f, 1.2f, true)]
    public void Who_covers_what_the_hero_looks_at_goes_and_who_stands_beside_the_eye_stays(float x, float z, bool isSeen)
    {
        box.IsActive = false;
        var person = world.Scenes.Active.AddObject("Person");
        // On the ground the two are 1.61 and 1.63 away from the eye. What differs is the angle:
        // the first is 0.2 beside the middle of the view and covers it, the second 1.1.
        person.Transform.Position = new(x, -1, z);
        var hand = person.AddChild("Hand").Add(new ModelRenderer { Model = RedBox(picture: null), FadesWithRoot = true });
        hand.Transform.Position = new(0, 0, 1.7f);
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(-1, 0, 3), 1);
        using var renderer = new SceneRenderer(gl, world);
        const int pictures = 8;
        int seen = Enumerable.Range(0, pictures).Count(_ => IsRed(Take(renderer)));
        Assert.Equal(isSeen, seen > pictures / 2);
    }

    /// <summary>He stands before the hero at the picture's edge, and holds his hand into its middle.</summary>
    [Theory, InlineData(false, false, 0, 0), InlineData(true, false, 0.1f, 0.35f), InlineData(false, true, 0.1f, 0.35f)]
    public void A_person_before_the_hero_goes_wholly_and_an_opponent_or_a_giant_stays_faintly(bool isGiant, bool isInBrawl, float least, float most)
    {
        box.IsActive = false;
        var person = world.Scenes.Active.AddObject("Person");
        // The line to the hero passes z = 4 at x = 2, so the person at 1.9 is almost on it.
        person.Transform.Position = new(1.9f, -1, 4);
        var hand = person.AddChild("Hand").Add(new ModelRenderer { Model = RedBox(picture: null), FadesWithRoot = true, StaysFaintly = isGiant });
        hand.Transform.Position = new(0, 0, 4);
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256, Smoothing = false };
        using var renderer = new SceneRenderer(gl, world);
        float whole = Redness(renderer);
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(4, 0, 8), 1) { IsInBrawl = isInBrawl };
        // The share of red that is left. An ordinary person has to be gone to the last pixel,
        // whereas a giant or an opponent keeps between a tenth and a third or so.
        Assert.InRange(Redness(renderer) / whole, least, most);
    }

    /// <summary>He stands beside the eye, and holds his hand into the middle of the picture.</summary>
    [Theory, InlineData(0.85f, 0), InlineData(1.1f, 1), InlineData(1.1f, 0, true), InlineData(1.1f, 0, false, 0.4f)]
    public void A_person_right_beside_the_eye_is_gone_or_whole_and_never_a_cloud_of_dots(float aside, float share, bool isBeaten = false, float height = 1)
    {
        box.IsActive = false;
        var person = world.Scenes.Active.AddObject("Person");
        // The height is that of the eye above his feet. At 1.1 aside he is whole for an eye at 1,
        // but gone for one at 0.4 or when the hero is beaten.
        person.Transform.Position = new(aside, -height, 0.2f);
        var hand = person.AddChild("Hand").Add(new ModelRenderer { Model = RedBox(picture: null), FadesWithRoot = true });
        hand.Transform.Position = new(0, 0, 1.7f);
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256, Smoothing = false };
        using var renderer = new SceneRenderer(gl, world);
        float whole = Redness(renderer);
        world.Picture.MainEye!.Follows = new(world.Scenes.Active.AddObject("Hero"), new(0, 0, 8), 1) { IsBeaten = isBeaten };
        // The last number is a tolerance: the share has to be 0 or 1 to within 0.03, so anything
        // half faded fails.
        Assert.Equal(share, Redness(renderer) / whole, 0.03f);
    }

    [Fact]
    public void Far_things_turn_blue_for_an_eye_under_water()
    {
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        box.Transform.Position = new(0, 0, 25);
        // Ten times as large, so that it still fills the middle from 25 units away, where the
        // water between has an effect.
        box.Transform.LocalScale = new(10);
        using var renderer = new SceneRenderer(gl, world);
        // The height of the water at a place. The eye is at 0, so -1 leaves it above the water and
        // 3 puts it below.
        world.Picture.WaterAt = _ => -1;
        Assert.True(IsRed(Take(renderer)));
        world.Picture.WaterAt = _ => 3;
        var pixel = Take(renderer);
        Assert.True(pixel[2] > pixel[0] * 1.5f);
    }

    /// <summary>The pole stands behind the eye and the sun behind the pole, so only its shadow is in the view.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(60)]
    public void What_stands_outside_the_view_still_throws_its_shadow_into_it_unless_a_staged_picture_leaves_it_out(float distance)
    {
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256, Reflections = false, Smoothing = false, EyeAdapts = false };
        var toSun = SunPath.At(world.Picture.Hour);
        world.Picture.MainEye!.Transform.LookAt(-toSun);
        // Before an eye that looks away from the sun, and as large as it is far, so it fills the
        // same part of the picture at 5 and at 60.
        box.Transform.Place(-toSun * distance, world.Picture.MainEye.Transform.Rotation, new(distance));
        world.Picture.MainEye.Transform.Position += Vector3.UnitY * 100;
        box.Transform.Position += Vector3.UnitY * 100;
        using var renderer = new SceneRenderer(gl, world);
        int lit = Take(renderer)[1];    // sunlit red is as bright as a screen can show

        var pole = world.Scenes.Active.AddObject("Pole");
        // 30 units towards the sun from the eye, which looks the other way. Its shadow falls along
        // the view onto the box.
        pole.Transform.Place(toSun * 30 + Vector3.UnitY * 100, box.Transform.Rotation, new(6));
        pole.Add(new ModelRenderer { Model = RedBox(picture: null), IsHull = true });
        renderer.Prepare(Width, Height);
        // Green is measured, because the red is at its limit and would not sink at once.
        Assert.True(Take(renderer)[1] < lit * 0.8f);

        // The stretch to keep free leads from the eye to the pole. That takes the pole out of the
        // picture together with its shadow, so the light is back to within 2 steps.
        world.Picture.MainEye.KeepsFree = new(world.Picture.MainEye.Transform.Position, pole.Transform.Position, 1);
        Assert.InRange(Take(renderer)[1], lit - 2, lit + 2);
    }

    /// <summary>
    /// While the faces of the probes are drawn, the widest shadow map is not drawn in every frame. The eye comes nearer all the time, and may look
    /// aside in between.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Far_shadows_stay_while_reflections_are_renewed(bool turns)
    {
        world.Picture.Quality = PictureQuality.Medium with { ShadowMaps = 3, ShadowSize = 256, Smoothing = false, EyeAdapts = false };
        var (eye, toSun) = (world.Picture.MainEye!.Transform, SunPath.At(world.Picture.Hour));
        eye.Position = Vector3.UnitY * 100;
        eye.LookAt(eye.Position - toSun);
        box.Transform.Place(eye.Position - toSun * 100, eye.Rotation, new(60));
        using var renderer = new SceneRenderer(gl, world);
        // The last of 20 pictures, by which time the light has settled, is the measure for a box
        // in full sun.
        int lit = Enumerable.Range(0, 20).Select(_ => (int)Take(renderer)[1]).Last();
        var pole = world.Scenes.Active.AddObject("Pole");
        pole.Transform.Place(eye.Position + toSun * 30, box.Transform.Rotation, new(6));
        pole.Add(new ModelRenderer { Model = RedBox(picture: null) });
        for (int frame = 0; frame < 60; frame++)
        {
            // 0.6 a frame are 36 units in 60 frames, so the eye stays well before the box, which
            // is 100 away at first.
            eye.Position -= toSun * 0.6f;
            if (turns)
            {
                // Looks at a right angle to the sun for one picture and then back, so that the
                // part of the world that needs shadows changes twice a turn.
                eye.LookAt(eye.Position + Vector3.Cross(toSun, Vector3.UnitY));
                Take(renderer);
                eye.LookAt(eye.Position - toSun);
            }
            int seen = Take(renderer)[1];
            // The first 20 frames are left for the shadow to arrive. After that no frame may miss
            // it, and the message names the one that does.
            Assert.True(frame < 20 || seen < lit * 0.8f, $"{seen} of {lit} in frame {frame}");
        }
    }

    [Fact]
    public void A_car_far_away_takes_one_call_with_its_own_paint_and_its_parts_still_move()
    {
        var car = world.Models.Get("vehicles/sedan_b");
        // Without a model the picture gives the draw calls of everything but the car.
        box.Get<ModelRenderer>().Model = null;
        world.Picture.Hour = 0;
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        int without = renderer.DrawCalls;
        box.Get<ModelRenderer>().Model = car;
        box.Transform.Position = new(0, -0.6f, 40);
        Take(renderer);
        // The picture before this asked for the meshes of the car. Waiting for them here makes
        // sure that the next one draws the car complete and not while it is on its way.
        renderer.Supply(waitsForAll: true);
        Take(renderer);
        Assert.Equal(1, renderer.DrawCalls - without);

        world.Picture.Hour = PictureSpace.UsualHour;
        box.Transform.Position = new(0, -0.8f, 5);
        var red = Take(renderer);
        // The paint is a value of this renderer and not of the model. That the pixel turns from
        // red to green shows that the merged picture of the car still takes it.
        box.Get<ModelRenderer>().Values.Set(LookNames.FirstPaint, new Vector4(0.05f, 0.8f, 0.04f, 1));
        var green = Take(renderer);
        Assert.True(red[0] > red[1] && green[1] > green[0], $"{red[0]}, {red[1]} became {green[0]}, {green[1]}.");

        // The hub of one wheel comes right before the eye, far from its car.
        box.Transform.Position = new(0, -4, 8);
        var sky = Take(renderer);
        // The car is four units below the view, so the wheel at 3 is all of it that can darken the
        // blue of the sky. It has to be drawn at its own place although the car is merged.
        box.Add<ModelParts>().Get("WheelFL").Transform.Position = new(0, 0, 3);
        Assert.True(Take(renderer)[2] < sky[2] * 0.6f);
    }

    /// <summary>The middle of the picture lies just behind the front bumper of one of two like cars, then on a front wheel.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void A_dented_car_is_shorter_than_its_like_and_its_wheels_stay_where_they_are(int quality)
    {
        // Places for the car that bring a spot of it before the eye. Turned by 90 degrees it lies
        // along x, so moving it by 2.12 shows a spot just short of its front, and 9 units down
        // takes it out of the picture.
        Vector3 bumper = new(-2.12f, -0.5f, 3), wheel = new(-1.36f, -0.32f, 3), away = new(0, -9, 0);
        world.Picture.Quality = PictureQuality.Levels[quality] with { ShadowSize = 256, Smoothing = false };
        var like = world.Scenes.Active.AddObject("Like");
        // Both cars have the same model. A dent that was pressed into the shared mesh would show
        // on the other one, too.
        box.Get<ModelRenderer>().Model = like.Add(new ModelRenderer { Model = world.Models.Get("vehicles/sedan_b") }).Model;
        box.Transform.Rotation = like.Transform.Rotation = Rotations.Yaw(90);
        using var renderer = new SceneRenderer(gl, world);
        int sky = See(away, away), whole = See(bumper, away), hub = See(wheel, away);
        Assert.False(IsAlike(whole, sky));

        var look = box.Get<ModelRenderer>().Values;
        look.Set(LookNames.DentedParts, 1);
        look.Set(LookNames.Dents[0], new Vector4(0, 0.5f, 2.25f, 1.5f));
        // Pushes the front, around 2.25 along the car, back by 0.5. The spot at 2.12 is then
        // before the bumper, and the sky shows there.
        look.Set(LookNames.DentPushes[0], new Vector4(0, 0, -0.5f, 0.7f));
        Assert.True(IsAlike(See(bumper, away), sky), "It is as long as before.");
        Assert.True(IsAlike(See(away, bumper), whole), "Its like is dented, too.");
        Assert.True(IsAlike(See(wheel, away), hub), "The wheel has gone.");
        // The dents themselves stay set. Zero dented parts has to be enough to show the car whole.
        look.Set(LookNames.DentedParts, 0);
        Assert.True(IsAlike(See(bumper, away), whole), "It stays dented.");
        Assert.Empty(Errors());

        // Compares the blue of two pixels and allows for small differences in light between
        // pictures.
        static bool IsAlike(int blue, int other) => Math.Abs(blue - other) < 12;

        int See(Vector3 own, Vector3 others)
        {
            (box.Transform.Position, like.Transform.Position) = (own, others);
            Take(renderer);
            return Take(renderer)[2];
        }
    }

    [Fact]
    public void On_Low_a_distant_part_of_the_city_behind_a_wall_is_left_out_until_the_very_picture_that_shows_it()
    {
        const int triangles = 4000;
        Vector3[] corners = [new(-9, -9, 150), new(9, -9, 150), new(9, 9, 150), new(-9, 9, 150)];
        var wall = world.Scenes.Active.AddObject("Wall");
        // Takes the square from the box before the box gets its large mesh two lines on.
        wall.Add(new ModelRenderer { Model = box.Get<ModelRenderer>().Model });
        wall.Transform.Position = new(0, 0, 1);
        // 1000 copies of the four triangles of RedBox make 4000, one key for each. The keys are
        // zero, so they form a single cell that is shown or left out as a whole.
        box.Get<ModelRenderer>().Model = RedBox(picture: null, keys: new byte[triangles], corners: corners, copies: triangles / 4);
        box.Transform.Position = Vector3.Zero;
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        // Something is drawn, the wall at least, but fewer triangles than the distant mesh has.
        Assert.InRange(Drawn(), 1, triangles - 1);
        wall.IsActive = false;
        // The first picture after the wall has gone has to contain the mesh at once. Up to twice
        // its triangles are allowed, since a mesh may be drawn a second time for its depth.
        Assert.InRange(Drawn(), triangles, 2 * triangles);
        Assert.True(IsRed(Take(renderer)));

        int Drawn()
        {
            // Lets the driver count the triangles of one picture. Reading the result waits until
            // the card has finished it.
            uint query = gl.GenQuery();
            gl.BeginQuery(QueryTarget.PrimitivesGenerated, query);
            Take(renderer);
            gl.EndQuery(QueryTarget.PrimitivesGenerated);
            gl.GetQueryObject(query, QueryObjectParameterName.Result, out int drawn);
            gl.DeleteQuery(query);
            return drawn;
        }
    }

    [Fact]
    public void Equal_sprites_share_a_draw_call_and_those_out_of_view_take_none()
    {
        box.IsActive = false;
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        int without = renderer.DrawCalls;
        // A sprite and a particle behind the eye, which may not cost a call.
        Add(new(0, 0, -5), new SpriteRenderer());
        Add(new(0, 0, -5), new ParticleRenderer { Particles = [new() { Size = 1, Colour = Vector4.One }], Count = 1, IsLocal = true });
        Take(renderer);
        Assert.Equal(without, renderer.DrawCalls);

        // Nine equal sprites side by side, from -4 to 4, each a little nearer than the last. The
        // fifth is at x = 0 and fills the middle. Together they have to cost one call.
        for (int i = 0; i < 9; i++) Add(new(i - 4, 0, 10 - i * 0.1f), new SpriteRenderer { Colour = new(0.8f, 0.05f, 0.04f, 1), Size = new(0.9f) });
        Assert.True(IsRed(Take(renderer)));
        Assert.Equal(without + 1, renderer.DrawCalls);
        // Black, opaque and nearer than the sprites, so the middle turns dark. Being of another
        // kind, it takes a call of its own.
        Add(new(0, 0, 5), new ParticleRenderer { Particles = [new() { Size = 1, Colour = Vector4.UnitW }], Count = 1, IsLocal = true });
        Assert.False(IsRed(Take(renderer)));
        Assert.Equal(without + 2, renderer.DrawCalls);

        void Add(Vector3 place, Renderer overlay)
        {
            var thing = world.Scenes.Active.AddObject("Overlay");
            thing.Transform.Position = place;
            thing.Add(overlay);
        }
    }

    [Fact]
    public void A_camera_whose_screen_is_out_of_view_draws_only_once_the_interface_asks_for_its_picture()
    {
        var picture = new RenderTarget(16, 16);
        var camera = world.Scenes.Active.AddObject("Camera");
        // It sees no layer, so its picture would be the red background alone.
        camera.Add(new Eye { Target = picture, Order = 1, Background = new(1, 0, 0, 1), Sees = LayerMask.Nothing });
        box.Get<ModelRenderer>().Model!.Materials[0].CameraPicture = picture;
        box.Transform.Position = new(0, 0, -4);
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        // The screen is behind the eye, so there is no texture yet and the answer is 0. The
        // question itself counts as interest, and the next picture draws it.
        Assert.Equal(0u, renderer.TextureOf(picture));
        Take(renderer);
        Assert.NotEqual(0u, renderer.TextureOf(picture));
    }

    [Theory]
    [InlineData(0, 11)]
    [InlineData(1, 22)]
    public void The_draw_calls_that_a_prepared_frame_reports_are_those_that_the_driver_gets(int quality, float hour)
    {
        using var launched = TestWorld.Launch("Street");
        // The world of a launched street and not the one of the constructor, as a full scene has
        // many kinds of things to count.
        var street = launched.World;
        (street.Picture.Quality, street.Picture.Hour) = (PictureQuality.Levels[quality] with { ShadowSize = 256 }, hour);
        using var renderer = new SceneRenderer(gl, street);
        // The first frame draws all faces of the reflections; the next ones renew them one by one.
        for (int frame = -1; frame < 13; frame++)
        {
            street.Frame(0.02);
            renderer.Prepare(Width, Height);
            // The meshes have to arrive between preparing and drawing. Otherwise the count made in
            // Prepare could include things that Draw has to skip.
            renderer.Supply(waitsForAll: true);
            renderer.Draw();
            // The first frame is drawn but not judged; the 13 after it are.
            if (frame < 0) continue;
            // The first number comes from drawing and the second from the world's own report.
            // Calls have to agree exactly, triangles to within one in a hundred.
            Assert.Equal(renderer.DrawCalls, street.Times.Current.DrawCalls);
            Assert.InRange(street.Times.Current.Triangles, renderer.Triangles * 0.99, renderer.Triangles * 1.01);
        }
    }

    [Fact]
    public void A_model_that_its_renderer_owns_is_uploaded_unseen_and_then_lives_only_on_the_graphics_card()
    {
        var model = RedBox(picture: null);
        box.IsActive = false;
        var owner = world.Scenes.Active.AddObject("Tile");
        owner.Transform.Position = new(0, 0, -4);
        owner.Add(new ModelRenderer { Model = model, OwnsModel = true });
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        // No vertices in main memory any more. From here on the card has the one copy, so a
        // renderer that dropped it could not draw the tile again.
        Assert.Equal(0, model.Parts[0].Levels[0].VertexCount);

        // Longer than an ordinary mesh stays unseen.
        for (int i = 0; i < 2000; i++) renderer.Prepare(Width, Height);
        owner.Transform.Position = new(0, 0, 4);
        Assert.True(IsRed(Take(renderer)));
    }

    [Fact]
    public void A_model_that_is_sent_ahead_lives_only_on_the_graphics_card_before_anything_shows_it()
    {
        var model = RedBox(picture: null);
        box.IsActive = false;
        // Sent before there is a renderer; the first picture takes it up although no object shows
        // it.
        world.Preload.Send(model);
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        Assert.Equal(0, model.Parts[0].Levels[0].VertexCount);

        var owner = world.Scenes.Active.AddObject("Tile");
        owner.Transform.Position = new(0, 0, 4);
        owner.Add(new ModelRenderer { Model = model, OwnsModel = true });
        // The vertices have left main memory, so red can come only from what was uploaded ahead.
        Assert.True(IsRed(Take(renderer)));
    }

    [Fact]
    public void Without_a_graphics_card_a_model_that_is_often_far_stays_on_the_disk_until_it_is_seen()
    {
        var model = RedBox(picture: null);
        // 999 corners in front make the mesh larger without changing its picture.
        var mesh = WithCornersBefore(model.Parts[0].Levels[0], 999);
        model = WithLevels(model, mesh);
        box.IsActive = false;
        world.Picture.IsDrawnByProcessor = true;
        world.Preload.Send(model, isOftenFar: true);
        var owner = world.Scenes.Active.AddObject("Landmark");
        owner.Transform.Position = new(0, 0, -4);
        owner.Add(new ModelRenderer { Model = model, OwnsModel = true });
        using var renderer = new SceneRenderer(gl, world);
        Assert.False(IsRed(Take(renderer)));
        // Nothing has shown it so far, so it still lies on the disk.
        Assert.True(mesh.IsStored);
        owner.Transform.Position = new(0, 0, 4);
        Take(renderer);
        // The first picture with the landmark in view asks for the mesh, and this waits until it
        // is there. The picture after that has to show it.
        renderer.Supply(waitsForAll: true);
        Assert.True(IsRed(Take(renderer)));
    }

    [Theory]
    [InlineData(70_001)]
    [InlineData(105_000)]
    public void The_end_of_a_mesh_that_is_uploaded_in_sections_is_drawn_where_it_belongs(int cornersBefore)
    {
        var model = RedBox(picture: null);
        var large = WithCornersBefore(model.Parts[0].Levels[0], cornersBefore);
        model = WithLevels(model, large);
        box.IsActive = false;
        world.Preload.Send(model);
        // Makes sure that the mesh is large enough to be split. The square is at the very end of
        // it, so a wrong start of the second section would lose it.
        Assert.Equal(2, large.Sections.Length);
        var owner = world.Scenes.Active.AddObject("Tile");
        owner.Transform.Position = new(0, 0, 4);
        owner.Add(new ModelRenderer { Model = model, OwnsModel = true });
        using var renderer = new SceneRenderer(gl, world);
        Assert.True(IsRed(Take(renderer)));
    }

    [Fact]
    public void A_thing_does_not_blink_while_its_finer_mesh_is_still_on_its_way()
    {
        var model = RedBox(picture: null);
        var coarse = model.Parts[0].Levels[0];
        // Too large for one frame in play.
        const int corners = 60_000;
        // The finer level comes first and has 60,000 corners more; the coarse one is the bare
        // square. Both look the same, so a gap between them is what the test can see.
        box.Get<ModelRenderer>().Model = WithLevels(model, WithCornersBefore(coarse, corners), coarse);
        // Far enough for the coarse level, which gets three pictures to arrive. The jump to 4 then
        // asks for the finer one.
        box.Transform.Position = new(0, 0, 40);
        using var renderer = new SceneRenderer(gl, world);
        for (int frame = 0; frame < 3; frame++) Take(renderer);
        box.Transform.Position = new(0, 0, 4);
        for (int frame = 0; frame < 20; frame++) Assert.True(IsRed(Take(renderer)), $"It is gone in frame {frame}.");
        // Three corners make a triangle, so more than 20,000 triangles prove that the finer mesh
        // was drawn in the end and not the coarse one throughout.
        Assert.True(renderer.Triangles > corners / 3, "The finer mesh has not come.");
    }

    /// <summary>Without smoothing a cross-fade of two levels of detail would show as dots.</summary>
    [Fact]
    public void On_the_low_quality_two_levels_of_detail_are_never_drawn_at_once()
    {
        world.Picture.Quality = PictureQuality.Low;
        var model = RedBox(picture: null);
        var coarse = model.Parts[0].Levels[0];
        (box.Get<ModelRenderer>().Model, box.Get<ModelRenderer>().CastsShadow) = (WithLevels(model, WithCornersBefore(coarse, 300), coarse), false);
        using var renderer = new SceneRenderer(gl, world);
        // Nearer, it would also be drawn for its depth alone.
        int calls = CallsAt(4.6f);
        // Goes away in 25 steps of four per cent, small enough to meet a stretch in which both
        // levels would be drawn. That would take one call more than at the start.
        for (float away = 4.6f; away < 12; away *= 1.04f) Assert.Equal(calls, CallsAt(away));

        int CallsAt(float away)
        {
            box.Transform.Position = new(0, 0, away);
            Take(renderer);
            return renderer.DrawCalls;
        }
    }

    [Fact]
    public void The_renderer_keeps_nothing_of_a_scene_that_has_gone()
    {
        using var renderer = new SceneRenderer(gl, world);
        var (scene, mesh) = Visit();
        // Gives the renderer 100 frames to forget what it no longer sees before the collection.
        for (int i = 0; i < 100; i++) renderer.Prepare(Width, Height);
        GC.Collect();
        Assert.False(scene.IsAlive, "The scene is kept.");
        Assert.False(mesh.IsAlive, "Its mesh is kept.");

        // Not inlined, so that its variables for scene, model and object are gone from the stack
        // when the collection runs.
        [MethodImpl(MethodImplOptions.NoInlining)]
        (WeakReference, WeakReference) Visit()
        {
            world.Scenes.Register(new("Place", _ => { }));
            var place = world.Scenes.Load("Place", LoadMode.Added)!;
            world.Frame(0);
            var (model, thing) = (RedBox(picture: null), place.AddObject("Thing"));
            thing.Transform.Position = new(0, 0, 3);
            // One of several kinds at once, a model, a sprite, distant lamps and a second eye,
            // since the renderer might hold on to the scene through each of them.
            thing.Add(new ModelRenderer { Model = model, OwnsModel = true });
            thing.Add(new SpriteRenderer());
            thing.Add(new DistantLamps { Places = [Vector3.Zero] });
            place.AddObject("Second eye").Add(new Eye { Order = 1 });
            Take(renderer);
            world.Scenes.Unload(place);
            world.Frame(0.02);
            // Only weak references leave this method; a strong one would keep alive what is
            // tested.
            return (new(place), new(model.Parts[0].Levels[0]));
        }
    }

    [Fact]
    public void A_thousand_things_are_prepared_without_allocating()
    {
        var model = RedBox(picture: null);
        for (int i = 0; i < 1000; i++)
        {
            var thing = world.Scenes.Active.AddObject("Box");
            // 40 columns and 25 rows, all before the eye.
            thing.Transform.Position = new(i % 40 - 20, i / 40 - 12, 30);
            thing.Add(new ModelRenderer { Model = model });
        }
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        // The first rounds may still let lists grow. What is measured is the steady state after
        // them, in which not one byte may be allocated.
        Prepare(5);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Prepare(5);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Prepare(int times)
        {
            for (int i = 0; i < times; i++)
            {
                // Moves one thing a little each time, so that there is something to prepare.
                box.Transform.Position += Vector3.UnitX * 0.01f;
                renderer.Prepare(Width, Height);
            }
        }
    }

    /// <summary>It is 30 times thinner than a pixel there, and runs beside the middle of the one that is looked at. The sky behind it is blue.</summary>
    [Fact]
    public void A_wire_far_away_has_no_gaps()
    {
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        var model = RedBox(picture: null, corners: [new(-5, -0.01f, 0), new(5, -0.01f, 0), new(5, 0.01f, 0.01f), new(-5, 0.01f, 0.01f)]);
        // The lower corners look down and the upper ones up, as on a round wire.
        model.Parts[0].Levels[0].Normals = [-Vector3.UnitY, -Vector3.UnitY, Vector3.UnitY, Vector3.UnitY];
        box.Get<ModelRenderer>().Model = model;
        // The wire is 0.02 high and a pixel 30 times that, about 0.6. The middle pixel reaches
        // from 0 to 0.6 with its centre at 0.3, so a wire at 0.2 misses the centre and would leave
        // a gap if it were drawn as thin as it is.
        box.Transform.Position = new(0, 0.2f, 20);
        using var renderer = new SceneRenderer(gl, world);
        for (int i = 0; i < 8; i++)
        {
            var pixel = Take(renderer);
            Assert.True(pixel[0] > pixel[2]);
        }
    }

    /// <summary>As grains they would stay black dots on the road.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Tyre_tracks_are_nothing_without_the_ground_below_them(bool isSmoothed)
    {
        if (isSmoothed) world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        var model = RedBox(new() { Name = "White", Width = 1, Height = 1, Pixels = [255, 255, 255, 255] }, surface: Surface.Wear);
        // Almost opaque, so the red material would fill the middle if the tracks were drawn on
        // their own. There is only sky behind them.
        model.Parts[0].Levels[0].Colours = [.. Enumerable.Repeat(Vector4.One with { W = 0.99f }, 4)];
        box.Get<ModelRenderer>().Model = model;
        using var renderer = new SceneRenderer(gl, world);
        Assert.False(IsRed(Take(renderer)));
    }

    /// <summary>As they do from the open sea, where no lamp is near enough to be one of its own.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void Distant_street_lamps_light_what_is_below_them_though_none_is_near(int quality)
    {
        world.Picture.Quality = PictureQuality.Levels[quality] with { ShadowSize = 256 };
        world.Picture.Hour = 0;
        box.Get<ModelRenderer>().Model = RedBox(picture: null, corners: [new(-50, -50, 0), new(50, -50, 0), new(50, 50, 0), new(-50, 50, 0)]);
        box.Transform.Position = new(0, 0, 260);
        using var renderer = new SceneRenderer(gl, world);
        float dark = Redness(renderer);
        // Two units before the wall and 40 above its middle. It lights a part of the wall, so the
        // redness of the whole picture is compared and not one pixel.
        world.Scenes.Active.AddObject("Lamps").Add(new DistantLamps { Places = [new(0, 40, 258)] });
        Assert.True(Redness(renderer) > 1.2f * dark);
    }

    /// <summary>Without that they would float wherever no sun throws their shadow.</summary>
    [Fact]
    public void Without_sun_the_ground_is_darker_beside_a_thing_that_throws_shadows()
    {
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256, EyeAdapts = false };
        world.Picture.Hour = 20;
        // From a height of 2, looking down at 45 degrees, the line of sight meets the ground at z
        // = 2, where the box lies flat.
        eye.Transform.Place(new(0, 2, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 4));
        box.Get<ModelRenderer>().Model = RedBox(picture: null, corners: [new(-9, -9, 0), new(9, -9, 0), new(9, 9, 0), new(-9, 9, 0)]);
        box.Transform.Place(new(0, 0, 2), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2));
        using var renderer = new SceneRenderer(gl, world);
        int bare = RedBeside(castsShadow: false), shaded = RedBeside(castsShadow: true);
        Assert.InRange(shaded, bare * 0.4, bare * 0.9);

        int RedBeside(bool castsShadow)
        {
            var table = world.Scenes.Active.AddObject("Table");
            table.Add(new CopiesRenderer
            {
                Model = RedBox(picture: null, corners: [new(-1, 0, -0.5f), new(1, 0, -0.5f), new(1, 1.5f, 0.5f), new(-1, 1.5f, 0.5f)]),
                Places = [Matrix4x4.CreateTranslation(1.3f, 0, 2)], CastsShadow = castsShadow,
            });
            // Both measurements wait for ten pictures, and the table is destroyed after each, so
            // the sole difference between them is whether it throws shadows.
            for (int i = 0; i < 10; i++) Take(renderer);
            int red = Take(renderer)[0];
            table.Destroy();
            return red;
        }
    }

    [Theory, InlineData(0, false), InlineData(255, true)]
    public void Leaves_are_seen_on_the_low_quality_where_their_picture_is_opaque(byte opacity, bool isSeen)
    {
        world.Picture.Quality = PictureQuality.Low;
        // The fourth byte of the pixel decides: 0 cuts the leaf away, 255 keeps it.
        box.Get<ModelRenderer>().Model = RedBox(new() { Name = "Leaf", Width = 1, Height = 1, Pixels = [255, 255, 255, opacity] }, surface: Surface.Cutout);
        using var renderer = new SceneRenderer(gl, world);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    /// <summary>Leaves and the bark that carries them share a material; its roughness map tells them apart.</summary>
    [Theory, InlineData(0, false), InlineData(255, true)]
    public void Right_before_the_eye_leaves_give_way_on_the_low_quality_and_bark_stays(byte bark, bool isSeen)
    {
        world.Picture.Quality = PictureQuality.Low;
        box.Transform.Position = new(0, 0, 0.6f);
        var model = RedBox(new() { Name = "Plant", Width = 1, Height = 1, Pixels = [255, 255, 255, 255] }, surface: Surface.Cutout);
        // The first byte of the roughness map tells bark, 255, from leaf, 0. The colours are the
        // same in both cases, so the difference comes from this byte.
        model.Materials[0].RoughnessImage = new() { Name = "Kind", Width = 1, Height = 1, Pixels = [bark, 235, 0, 255], Use = ImageUse.Roughness };
        box.Get<ModelRenderer>().Model = model;
        using var renderer = new SceneRenderer(gl, world);
        Assert.Equal(isSeen, IsRed(Take(renderer)));
    }

    [Theory, InlineData(0), InlineData(1)]
    public void Tyre_tracks_are_an_even_shade_over_the_ground(int quality)
    {
        world.Picture.Quality = PictureQuality.Levels[quality] with { ShadowSize = 256 };
        var model = RedBox(new() { Name = "White", Width = 1, Height = 1, Pixels = [255, 255, 255, 255] }, surface: Surface.Wear);
        model.Parts[0].Levels[0].Colours = [.. Enumerable.Repeat(Vector4.One with { W = 0.5f }, 4)];
        using var renderer = new SceneRenderer(gl, world);
        int bare = Take(renderer)[0];
        var track = world.Scenes.Active.AddObject("Track");
        // A tenth of a unit before the box, which takes the part of the ground.
        track.Transform.Position = new(0, 0, 3.9f);
        track.Add(new ModelRenderer { Model = model });
        Take(renderer);
        // Darker than the bare ground by 10 to 30 per cent: a shade, neither a cover nor nothing.
        Assert.InRange(Take(renderer)[0], bare * 0.7, bare * 0.9);
    }

    /// <summary>Then the driver has compiled their shaders before the scene shows them. The loading screen covers what that draws.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Behind_a_loading_screen_each_new_kind_of_material_is_drawn_once(bool isFull)
    {
        if (isFull) world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        using var renderer = new SceneRenderer(gl, world) { IsWatched = true };
        world.Picture.IsCovered = true;
        // Its result is not used. It lets the calls of the first pictures pass, in which the box's
        // own kind of material is new.
        MostCalls();
        int usual = MostCalls();
        foreach (var surface in (ReadOnlySpan<Surface>)[Surface.Glass, Surface.Cutout, Surface.Water])
        {
            var model = RedBox(new() { Name = "White", Width = 1, Height = 1, Pixels = [255, 255, 255, 255] }, surface: surface);
            // The model is announced but put into no scene, so additional calls come from the
            // drawing ahead.
            world.Preload.Announce(model);
            Assert.True(MostCalls() > usual, surface.ToString());
            // Another model with the same materials is no new kind and may not cost a call.
            world.Preload.Announce(new() { Name = "Same", Nodes = model.Nodes, Parts = model.Parts, Materials = model.Materials, Bounds = model.Bounds });
            Assert.True(MostCalls() <= usual, surface.ToString());
        }
        Assert.Empty(Errors());

        int MostCalls()
        {
            int most = 0;
            for (int frame = 0; frame < 20; frame++)
            {
                Assert.True(IsRed(Take(renderer)));
                // The additional drawing may fall into any of the 20 pictures, so the highest
                // count is taken.
                most = Math.Max(most, renderer.DrawCalls);
            }
            return most;
        }
    }

    [Fact]
    public void A_picture_without_pixels_strikes_the_eye_and_is_told()
    {
        // Claims to be 4 by 4 but has no pixels.
        box.Get<ModelRenderer>().Model = RedBox(new() { Name = "lost", Width = 4, Height = 4, Pixels = [] });
        using var renderer = new SceneRenderer(gl, world);
        Take(renderer);
        // One error that names the picture, so whoever reads the log can find it.
        Assert.Contains("lost", Assert.Single(Errors()));
    }

    /// <summary>First the full picture gives way to the plain one, then the plain one to bare colours; the box is always seen.</summary>
    [Theory]
    [InlineData("light.frag")]
    [InlineData("light.frag", "plain.frag", "forward.frag")]
    public void A_driver_that_refuses_shaders_gets_simpler_ones(params string[] refused)
    {
        Break(refused);
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        using var renderer = new SceneRenderer(gl, world, brokenShaders);
        // The box has to be red with whichever shaders are left, and the log has to tell that some
        // were refused.
        Assert.True(IsRed(Take(renderer)));
        Assert.NotEmpty(Errors());
    }

    /// <summary>The driver has taken the surfaces before it met the first fault.</summary>
    [Fact]
    public void Shaders_are_all_read_again_though_one_was_faulty_before()
    {
        Break("light.frag");
        world.Picture.Quality = PictureQuality.Medium with { ShadowSize = 256 };
        using var renderer = new SceneRenderer(gl, world, brokenShaders);
        Take(renderer);
        Assert.Single(Errors());
        // Break copies the intact shaders over the folder first, so light.frag is whole again and
        // surface.frag is the one fault. It was taken without complaint before, so the second
        // error shows that Reload reads it anew.
        Break("surface.frag");
        renderer.Reload();
        Take(renderer);
        Assert.Equal(2, Errors().Count());
    }

    public void Dispose()
    {
        // The renderers have gone by then, as the tests dispose them when they end.
        world.Dispose();
        if (brokenShaders != null) Directory.Delete(brokenShaders, recursive: true);
    }

    /// <summary>Fills a folder with all shaders, of which these are faulty.</summary>
    [MemberNotNull(nameof(brokenShaders))]
    private void Break(params ReadOnlySpan<string> files)
    {
        // A second call uses the same folder, so a renderer that was given its path finds the new
        // files there.
        brokenShaders ??= Directory.CreateTempSubdirectory().FullName;
        // Overwrites what an earlier call made faulty. The faults of two calls do not add up.
        foreach (string file in Directory.GetFiles(ShaderFolder.Beside)) File.Copy(file, Path.Combine(brokenShaders, Path.GetFileName(file)), overwrite: true);
        foreach (string file in files) File.WriteAllText(Path.Combine(brokenShaders, file), "void main() { nonsense }");
    }

    /// <summary>
    /// Sums over the whole picture how far red exceeds green, after ten more frames that let fades
    /// end. A value means little alone; tests compare two of them. It relies on Take having bound
    /// the window's framebuffer for reading.
    /// </summary>
    private float Redness(SceneRenderer renderer)
    {
        for (int i = 0; i < 10; i++) Take(renderer);
        var pixels = new byte[Width * Height * 4];
        gl.ReadPixels(0, 0, Width, Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan());
        return pixels.Chunk(4).Sum(pixel => Math.Max(0, pixel[0] - pixel[1]));
    }

    /// <summary>
    /// Red has to exceed both others by half, which holds for lit and shaded red alike but not for
    /// white, black or the blue of the sky.
    /// </summary>
    private static bool IsRed(byte[] pixel) => pixel[0] > pixel[1] * 1.5f && pixel[0] > pixel[2] * 1.5f;

    /// <summary>
    /// Makes the square that the tests look at: two units wide, facing the eye, two-sided, its
    /// corners replaceable. There have to be four corners, as four normals are given, and one key
    /// for each triangle, four a copy.
    /// </summary>
    private static Model RedBox(Image? picture, byte[]? keys = null, Surface surface = default, Vector3[]? corners = null, int copies = 1)
    {
        corners ??= [new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0), new(-1, 1, 0)];
        // Each copy has two true triangles, 0 3 2 and 0 2 1, which form the square, and two
        // specks, 0 0 0 and 2 2 2, which cover nothing. The order matters to whoever passes keys.
        int[] indices = [.. Enumerable.Repeat<int[]>([0, 3, 2, 0, 0, 0, 0, 2, 1, 2, 2, 2], copies).SelectMany(copy => copy)];
        MeshPart[] parts = [new(0, indices.Length, 0)];
        var cells = keys == null ? null : MeshCells.Sort([.. corners.Select(corner => new Vertex { Position = corner })], parts, [.. indices], keys, indices);
        var mesh = new Mesh
        {
            Name = "Box", Positions = corners, Normals = [.. Enumerable.Repeat(-Vector3.UnitZ, 4)],
            Texcoords = [.. corners.Select(corner => new Vector2(corner.X, corner.Y))],
            Indices = indices, Parts = parts, Cells = cells, Bounds = Box.Around(corners),
        };
        return new()
        {
            Name = "Box", Nodes = [new("Box", -1, Vector3.Zero, Quaternion.Identity, Vector3.One)], Parts = [new("Box", 0, [mesh])],
            Materials = [new() { Name = "Red", Surface = surface, Colour = new(0.8f, 0.05f, 0.04f, 1), ColourImage = picture, IsTwoSided = true }],
            Bounds = mesh.Bounds,
        };
    }

    /// <summary>The same mesh after many corners that show nothing.</summary>
    private static Mesh WithCornersBefore(Mesh box, int count)
    {
        // The additional corners lie at the origin and form triangles without area, 333 of them
        // for 999. The indices of the box move up by the count, so its triangles are the last of
        // the mesh.
        int[] indices = [.. Enumerable.Range(0, count), .. box.Indices.Select(index => index + count)];
        return new()
        {
            Name = "Large", Positions = [.. new Vector3[count], .. box.Positions], Normals = [.. Enumerable.Repeat(-Vector3.UnitZ, count + 4)],
            Texcoords = new Vector2[count + 4], Indices = indices, Parts = [new(0, indices.Length, 0)], Bounds = box.Bounds,
        };
    }

    /// <summary>
    /// Levels go from fine to coarse. Nodes and materials are those of the given model and are
    /// shared with it.
    /// </summary>
    private static Model WithLevels(Model model, params Mesh[] levels)
        => new() { Name = model.Name, Nodes = model.Nodes, Parts = [new(model.Name, 0, levels)], Materials = model.Materials, Bounds = model.Bounds };

    /// <summary>
    /// Reads the log anew each time it is enumerated, so a later call includes what has been logged
    /// since.
    /// </summary>
    private IEnumerable<string> Errors() => world.Log.Recent().Where(line => line.Severity == Severity.Error).Select(line => line.Text);

    /// <summary>
    /// One step of the game loop in its fixed order: the world moves by 0.02 seconds, then its
    /// state is prepared, then drawn. Because time passes, the number of calls matters to fades: 15
    /// are 0.3 seconds.
    /// </summary>
    private byte[] Take(SceneRenderer renderer)
    {
        world.Frame(0.02);
        renderer.Prepare(Width, Height);
        renderer.Draw();
        var pixel = new byte[4];
        // The renderer may leave another framebuffer bound, so the window's own is chosen before
        // reading.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.ReadPixels(Width / 2, Height / 2, 1, 1, PixelFormat.Rgba, PixelType.UnsignedByte, pixel.AsSpan());
        return pixel;
    }
}
