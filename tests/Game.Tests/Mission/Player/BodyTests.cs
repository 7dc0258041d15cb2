/*
 * Checks the hero's body in a running mission: how clothes join into one figure, what outlasts the
 * change between the upright presenter and the ragdoll, and what forms do to size, health and
 * weapons. Each test opens a Yard of its own and acts on it by commands, held keys or the player
 * manager. Parts of models are compared by the identity of their level data, so a part that only
 * looks alike does not pass. The helpers ask for the current presenter at each call, because a
 * change of body puts another in its place.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Models;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.UICamera;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Hud;

namespace Halyard.Game.Tests.Mission.Player;

public class BodyTests
{
    [Fact]
    public void The_chosen_body_keeps_its_head_in_other_clothes()
    {
        using var yard = new Yard();
        yard.Find<IPreferenceManager>().SaveValue(OptionsKeysContainer.PersType, PersType.First);
        yard.Do("wear Clothes/Body/Skin2");
        var stevedore = yard.World.Models.Get("people/stevedore");
        var figure = yard.Body.Renderer!.Model!;
        // The head must be the very data of the stevedore's model while the body must not, which
        // shows that the suit replaced one part and left the other alone.
        Assert.Same(Part(stevedore, "Head"), Part(figure, "Head"));
        Assert.NotSame(Part(stevedore, "Body"), Part(figure, "Body"));

        static object Part(Model model, string name) => model.Parts.Single(part => part.Name == name).Levels;
    }

    [Fact]
    public void A_new_suit_fits_every_body_of_his()
    {
        using var yard = new Yard();
        string bare = Look();
        yard.Do("wear Clothes/Body/Skin2");
        string dressed = Look();
        Assert.NotEqual(bare, dressed);

        using (yard.World.Enter()) yard.Player.ChangePlayerPresenter<RagdollPlayerPresenter>();
        Assert.Equal(dressed, Look());
        // The suit is taken off while the ragdoll is current. The same check after the way back
        // shows that the upright figure, which was not in use at that time, has followed.
        yard.Do("wear Clothes/Default/DefaultSkin");
        Assert.Equal(bare, Look());
        using (yard.World.Enter()) yard.Player.ChangePlayerPresenter<ComplexPlayerPresenter>();
        Assert.Equal(bare, Look());

        string Look() => FigureOf(yard).Model!.Name;
    }

    [Fact]
    public void A_pause_shows_him_past_whoever_stands_before_him_and_beside_the_menu_in_every_language()
    {
        using var yard = new Yard();
        yard.World.Commands.Run("spawn NPC/StreetGangster2 1.8");
        yard.Run(0.1);
        NoticeTests.Tap(yard, "Escape");
        var eye = ((UICameraManager)yard.Find<IUICameraManager>()).UICamera;
        var chest = yard.Place + Vector3.UnitY * 1.2f;
        var way = chest - eye.Transform.Position;
        // A ball of radius 0.2 is swept from the eye to his chest, 1.2 above his place. Finding
        // nothing on the way means that the gangster does not hide him, and the limits on the
        // length keep the eye from passing by standing too close or too far off.
        Assert.InRange(way.Length(), 2, 5);
        var sight = Probe.Sphere(eye.Transform.Position, 0.2f);
        Assert.False(yard.World.Physics.Sweep(sight, way, way.Length(), MissionLayers.Obstacles(yard.World.Layers)).Found);
        Assert.InRange(eye.ToView(chest).X, 0.55f, 0.8f);

        yard.World.Commands.Run("language Ur");
        yard.Run(0.1);
        // The range is the earlier one mirrored about the middle of the view: 1 - 0.8 = 0.2 and 1
        // - 0.55 = 0.45. He has to change sides when the language does.
        Assert.InRange(eye.ToView(chest).X, 0.2f, 0.45f);
    }

    [Fact]
    public void A_costume_covers_his_suit()
    {
        using var yard = new Yard();
        yard.Do("wear Clothes/ExternalBody/WizardSet");
        // The suit is put on after the costume, so the costume must win by rank and not by having
        // come last.
        yard.Do("wear Clothes/Body/Skin2");
        AssertShows(yard, "Body", of: "clothes/external_body_wizard_set");
    }

    [Fact]
    public void The_cape_of_a_costume_comes_along_into_every_body_and_can_be_put_away()
    {
        using var yard = new Yard();
        yard.Do("wear Clothes/ExternalBody/GladiatorSet");
        Assert.True(Cape()!.IsRunning);
        using (yard.World.Enter()) yard.Player.ChangePlayerPresenter<RagdollPlayerPresenter>();
        Assert.True(Cape()!.IsRunning);
        using (yard.World.Enter()) yard.Player.GetCurrentPlayerPresenter().ToggleCloak(false);
        Assert.False(Cape()!.IsRunning);
        yard.Do("doff Clothes/ExternalBody/GladiatorSet");
        Assert.Null(Cape());

        // Inactive objects are searched too, so a cape that was put away is still found and can be
        // seen not to run. Capes no longer alive are passed over, none at all gives null, and two
        // at once make SingleOrDefault throw.
        ClothGrid? Cape()
            => yard.Player.GetCurrentPlayerPresenter().GetTransform().Object.AllBelow<ClothGrid>(withInactive: true).SingleOrDefault(cape => cape.IsAlive);
    }

    [Theory]
    [InlineData("Skin1", "people/hero")]
    [InlineData("Skin4", "clothes/body_skin4")]
    public void Another_face_goes_with_any_suit_and_gives_his_hands_its_colour(string suit, string model)
    {
        using var yard = new Yard();
        yard.Do("wear Clothes/Head/Face/Head2");
        yard.Do("wear Clothes/Body/" + suit);

        AssertShows(yard, "Head", of: "clothes/head_face_head2");
        AssertShows(yard, "Body", of: model);
        var figure = FigureOf(yard);
        // One suit takes its body from the hero's own model and the other from a model of its
        // clothes. In both cases the outfit in use must end up with exactly one swap, neither
        // missing nor added twice.
        Assert.Single(figure.Model!.Outfits[figure.Outfit].Swaps);
    }

    [Fact]
    public void His_hair_gives_way_to_a_hat_while_it_is_seen()
    {
        using var yard = new Yard();
        yard.Do("wear Clothes/Head/Hat/Hat1");
        yard.Run(0.1);
        Assert.Equal(1, Pressed());
        using (yard.World.Enter()) yard.Player.GetCurrentPlayerPresenter().ToggleHatAccessory(false);
        Assert.Equal(0, Pressed());

        // The shape is looked up by name in the model worn at that moment, because clothes can
        // change the model and with it the index. A model without the shape gives -1, and the test
        // fails on the index.
        float Pressed() => FigureOf(yard).Shapes[Array.FindIndex(FigureOf(yard).Model!.Shapes, shape => shape.Name == "UnderHat")];
    }

    [Fact]
    public void His_hand_keeps_what_it_holds_when_he_falls()
    {
        using var yard = new Yard();
        // The first Q leaves a weapon in his hand and the second puts it away again. Both states
        // are tried, so a ragdoll that shows a weapon regardless would fail.
        yard.Hold("Q", 0.1);
        yard.Run(0.5);
        Assert.True(IsWeaponSeenAfterFall());
        yard.Hold("Q", 0.1);
        yard.Run(0.5);
        Assert.False(IsWeaponSeenAfterFall());

        bool IsWeaponSeenAfterFall()
        {
            using var _ = yard.World.Enter();
            var lying = yard.Player.ChangePlayerPresenter<RagdollPlayerPresenter>();
            // A ragdoll without a muzzle counts as showing no weapon, just like one whose muzzle
            // is inactive. The answer is kept before the upright body returns, which the next
            // press of Q needs.
            bool isSeen = lying.GetMuzzleTransform()?.Object.IsActiveInTree == true;
            yard.Player.ChangePlayerPresenter<ComplexPlayerPresenter>();
            return isSeen;
        }
    }

    [Fact]
    public void A_blow_looks_for_others_only_before_him()
    {
        using var yard = new Yard();
        var (near, far) = (new Dummy(), new Dummy());
        using (yard.World.Enter())
        {
            // Both dummies stand one step forward or back from him, so only the direction can
            // decide which one the blow notices.
            Put(near, yard.Place + yard.Player.GetPlayerTransform().Forward);
            Put(far, yard.Place - yard.Player.GetPlayerTransform().Forward);
        }
        yard.Hold("MouseLeft", 1);
        Assert.True(near.WasNoticed);
        Assert.False(far.WasNoticed);

        void Put(Dummy dummy, Vector3 place)
        {
            var thing = yard.World.Scenes.Active.AddObject("Dummy");
            thing.Layer = yard.World.Layers[MissionLayers.Sources];
            thing.Transform.Position = place + Vector3.UnitY;
            thing.Add(new SphereCollider { IsTrigger = true, Radius = 0.3f });
            thing.Add(dummy);
        }
    }

    [Fact]
    public void A_mutant_keeps_his_share_of_health_and_brings_size_and_fists()
    {
        using var yard = new Yard();
        var player = yard.Player;
        yard.Hold("Q", 0.1);
        // He is hurt first so that his share is below one; at full health, a change of form that
        // simply healed him would pass as well. With a share of 0.6, for example, he would have
        // 300 of the 500 afterwards.
        yard.Do("hurt 48");
        float share = player.GetHealthShare();
        yard.Do("wear Archetype/HumanMutant");
        using (yard.World.Enter()) player.NextArchetypeForm();
        Assert.Equal(("Archetype/MonsterMutant", 500, 3f), (player.GetArchetype().GetName(), player.GetPlayerMaxHP(), player.GetModelHeight()));
        Assert.Equal(share, player.GetHealthShare(), 0.001f);
        yard.Hold("W", 1);
        Assert.True(yard.Speed > 4);
        Assert.Equal("Weapon/Melee/MonsterFist", yard.Find<IPlayerWeaponManager>().GetEquippedWeapon(ShotSlot.Shoot)?.GetName());
    }

    [Fact]
    public void A_form_with_a_figure_brings_its_size_and_weight_and_wears_no_hat()
    {
        using var yard = new Yard();
        var presenter = yard.Player.GetCurrentPlayerPresenter();
        var figure = presenter.GetModelHelper().Object;
        yard.Do("wear Clothes/Head/Hat/Hat1");
        var boxer = new PlayerModelInfo { Model = "people/boxer1", ModelHeight = 2.2f, ModelMass = 110 };
        using (yard.World.Enter()) ((PlayerManager)yard.Player).Body.Reshape(boxer);
        yard.Hold("W", 1);
        // A single renderer below the figure proves two things at once: the new model has replaced
        // the old one, and the hat put on before has left nothing to draw.
        Assert.EndsWith("boxer1", Assert.Single(figure.AllBelow<ModelRenderer>()).Model!.Name);
        Assert.Equal((2.2f, 110), (figure.Get<CapsuleCollider>().Height, presenter.GetRigidbody()!.Mass));
        Assert.True(yard.Speed > 4);
    }

    [Fact]
    public void In_water_and_in_the_air_he_can_be_solid_as_he_lies()
    {
        using var yard = new Yard();
        using (yard.World.Enter())
        {
            // He goes down and comes back once, so the colliders are checked as the return leaves
            // them and not merely as they were first built.
            yard.Player.ChangePlayerPresenter<RagdollPlayerPresenter>();
            yard.Player.ChangePlayerPresenter<ComplexPlayerPresenter>();
        }
        var presenter = yard.Player.GetCurrentPlayerPresenter();
        var (hips, swimming) = (presenter.GetModelHelper().HipsOrientedCollider!, presenter.GetModelHelper().SwimmingCollider!);
        List<Collider> usual = [];
        presenter.GetPlayerColliders(usual, exceptSpecificColliders: true);
        Assert.Equal([presenter.GetMainCollider()], usual);
        // Only the main collider is enabled now. The ones for hips and swimming are there but
        // switched off, and their bounds can be measured all the same.
        Assert.Equal(usual, presenter.GetAllColliders().Where(collider => collider.IsEnabled));
        // The swimming collider lies along Z, so his height is found in its depth, while the hips
        // collider of a standing man has it along Y.
        Assert.Equal(Person.Height, swimming.Bounds.Size.Z, 0.01f);

        yard.Run(0.5);
        Assert.Equal(Person.Height, hips.Bounds.Size.Y, 0.1f);
        // Getting up begins flat on his back.
        yard.Body.Pull(HumanoidAnimationsContainer.StandUpHash);
        yard.Run(0.1);
        // Flat on his back the hips collider has turned with him, so its extent along Y has to
        // drop below six tenths of his height.
        Assert.True(hips.Bounds.Size.Y < Person.Height * 0.6f, $"It measures {hips.Bounds.Size}.");
    }

    private static ModelRenderer FigureOf(Yard yard) => yard.Player.GetCurrentPlayerPresenter().GetModelHelper().Object.Get<ModelRenderer>();

    private static void AssertShows(Yard yard, string part, string of)
    {
        var shown = FigureOf(yard).Model!.Parts.Single(each => each.Name == part);
        // Single also fails when the part is missing or there twice, so a figure that shows both
        // the old and the new part does not pass.
        Assert.Same(yard.World.Models.Get(of).Parts.Single(each => each.Name == part).Levels, shown.Levels);
    }

    /// <summary>
    /// Stands for something that a blow may find. Being asked for its owner type is the sign that
    /// it was considered, so the flag is set there and the answer itself is just the default.
    /// </summary>
    private sealed class Dummy : BaseSource
    {
        public bool WasNoticed { get; private set; }

        public override SourceOwnerType GetSourceOwnerType()
        {
            WasNoticed = true;
            return default;
        }
    }
}
