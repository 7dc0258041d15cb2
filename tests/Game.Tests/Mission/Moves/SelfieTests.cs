/*
 * Checks the selfie mode from its key to its end: taking out the stick, turning, shooting, the
 * pause that a shot brings, and the ways out. The first test goes through the whole course, and
 * the others each take one matter, such as the shop, a wall, the menu or a blow. They start from a
 * yard made by AirTests.With, which is given the stick where the test needs it. No picture is
 * drawn here: the test takes the album's wish for a file and writes an empty one itself.
 */
using System.Numerics;
using Halyard.Game.Common;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Moves.Selfie;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Moves;

public sealed class SelfieTests
{
    private const string Stick = "Weapon/Melee/SelfieStick", Pistol = "Weapon/Pistol/Pistol9mm";

    [Fact]
    public void He_takes_out_the_stick_that_he_owns_the_mouse_turns_him_and_each_shot_is_a_file_of_its_own()
    {
        using var yard = AirTests.With();
        var (album, camera) = (yard.World.Picture.Album, yard.Find<ICameraManager>());
        album.Folder = Directory.CreateTempSubdirectory().FullName;
        yard.Hold("P", 0.5);
        Assert.Equal("DefaultPlayerActor", yard.Actor);

        yard.World.Commands.Run($"give {Stick}");
        yard.World.Commands.Run($"give {Pistol}");
        yard.Hold("W", 0.1);
        // The camera changes with a delay: after 0.2 s it is still the usual one, 0.1 s later it
        // is the stick's.
        yard.Hold("P", 0.2);
        Assert.Equal(CameraBehaviourNames.ThirdPersonCameraName, camera.GetCurrentMode().GetName());
        yard.Run(0.1);
        Assert.Equal(CameraBehaviourNames.SelfieStickCameraName, camera.GetCurrentMode().GetName());
        yard.Look(70, 0, 0.5);
        yard.Run(0.3);
        Assert.Equal(70, yard.Body.Transform.Euler.Y, 0.5f);

        Assert.False(Sees(MissionLayers.Marker));
        // A set, so that three shots leave three entries only if each has a pose of its own.
        var poses = new HashSet<string>();
        for (int shot = 0; shot < 3; shot++)
        {
            yard.Hold("MouseLeft", 0.1);
            Assert.True(album.TryTakeWish(out var wish));
            poses.Add(yard.Body.State(1).Name);
            Assert.False(yard.Find<ISelfieStickView>().IsActive() || yard.Find<ICommonGameView>().IsActive());
            Directory.CreateDirectory(Path.GetDirectoryName(wish.File)!);
            // A second shot with the same file name would overwrite the first, and the count of
            // files at the end would fall below three.
            File.WriteAllText(wish.File, "");
            yard.Run(0.6);
            Assert.Equal(0, yard.World.Clock.Scale);
            yard.Run(0.15);
            Assert.Equal(1, yard.World.Clock.Scale);
            // The shot took 0.1 + 0.6 + 0.15 = 0.85 s. Taking them back gives the next shot the
            // same moment in the calendar, so a name made from the time alone would not be unique.
            yard.World.Calendar.Skip(TimeSpan.FromSeconds(-0.85));
        }
        Assert.Equal(3, Directory.GetFiles(album.Folder, "*.png", SearchOption.AllDirectories).Length);
        Directory.Delete(album.Folder, recursive: true);
        Assert.Equal(3, poses.Count);
        Assert.Equal(Stick, Held());
        // The same key puts the stick away, and the pistol that he had before comes back to his
        // hand.
        yard.Hold("P", 0.1);
        Assert.Equal(Pistol, Held());
        Assert.True(Sees(MissionLayers.Marker));

        string? Held() => yard.Find<IPlayerWeaponManager>().GetEquippedWeapon(ShotSlot.Shoot)?.GetName();

        bool Sees(string layer) => camera.CurrentNearCamera().Sees.Has(yard.World.Layers[layer]);
    }

    [Fact]
    public void Without_the_stick_the_notice_leads_to_it_in_the_shop()
    {
        using var yard = AirTests.With();
        yard.Hold("P", 0.5);
        // The offer is accepted within the scope of Enter, which is closed before the next frames
        // run.
        using (yard.World.Enter()) yard.Find<NoticeKey>().AcceptOffer();
        yard.Run(0.1);
        Assert.True(yard.Find<IShopView>().IsActive());
    }

    [Fact]
    public void Close_to_a_wall_he_makes_room_for_the_telephone()
    {
        using var yard = AirTests.With(Stick);
        yard.Put(60, 0.05f, -60);
        yard.Run(0.3);
        yard.Hold("P", 0.5);
        float room = Telephone();
        // The block is a metre deep and its middle a metre ahead, so its face stands half a metre
        // before him. As the distance to the camera must stay the same, bringing the camera closer
        // would not do.
        yard.Build(yard.Place + yard.Body.Transform.Forward * 1 + Vector3.UnitY * 1.5f, new(1, 3, 1));
        yard.Run(1);
        Assert.Equal(room, Telephone(), 0.05f);

        float Telephone() => Vector3.Distance(yard.Find<ICameraManager>().GetGameCameraPosition(), yard.Place);
    }

    [Fact]
    public void The_menu_opens_over_a_selfie_and_gives_it_back_and_the_button_that_leads_back_ends_it()
    {
        using var yard = AirTests.With(Stick);
        yard.Hold("PadLeftShoulder+PadA", 0.5);
        RandomHandsTests.Pause(yard);
        Assert.True(yard.Find<ISelfieStickView>().IsActive());
        yard.Hold("PadB", 0.3);
        Assert.Equal("DefaultPlayerActor", yard.Actor);
    }

    [Fact]
    public void A_blow_during_a_shot_ends_the_selfie_and_its_pause()
    {
        using var yard = AirTests.With(Stick);
        yard.Hold("P", 0.5);
        yard.Hold("MouseLeft", 0.1);
        // In the first test the clock still stands 0.7 s after the button; here it must run again
        // after 0.2 s, so only the blow can have ended the pause.
        yard.Do("hurt 5");
        yard.Run(0.1);
        Assert.Equal(("DefaultPlayerActor", 1f), (yard.Actor, (float)yard.World.Clock.Scale));
        Assert.True(yard.Find<ICommonGameView>().IsActive());
    }
}
