/*
 * Checks how the hero loses and regains health, armour, stamina and freedom by running a small
 * game world and reading his state back. The tests build a yard, harm him through the player
 * manager or by a text command, let time pass, and then compare his condition, the speed of the
 * clock, the sounds or the displays. Time has to run between a cause and its later effects, so the
 * lengths of the runs are part of what is checked. Warn and SlowScenes serve the tests of death
 * and arrest: one fills the message stream that must be emptied, the other holds back the end of a
 * film.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Mission.Activity.MiniGames.Jail;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Effects;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.People;

namespace Halyard.Game.Tests.Mission.Player;

public class HarmTests
{
    /// <summary>
    /// A reducer names the share taken off, not the share left: a blast of 10 with 0.25 for
    /// explosions costs 7.5. Slice, water and fire have no entry here, so the table leaves them
    /// whole.
    /// </summary>
    private static readonly PlayerDamageReduceConfig HalfOfShotsAndBlasts = new()
    {
        StatsMultiplier = 1,
        DamageReducers = [new(DamageType.Bullet, 0.5f), new(DamageType.Explosion, 0.25f), new(DamageType.Blunt, 0.5f)],
        SumWithStats = false,
    };

    [Fact]
    public void Whoever_runs_against_a_wall_keeps_his_breath()
    {
        using var ring = new Ring();
        // The wall is 30 wide, so in six seconds of sprinting he can't slide round its end and
        // find open ground, where the sprint would cost him stamina.
        ring.Build(new(0, 2, 3), new(30, 4, 0.5f));
        ring.Yard.Hold("W+Shift", 6);
        Assert.InRange(ring.Yard.Player.GetPlayerStamina(), 80, 100);
    }

    /// <summary>The hero is on level 1, where the difficulty adds 4 %; the table above adds 1 to it.</summary>
    [Fact]
    public void Each_door_lets_through_its_own_share()
    {
        using var yard = new Yard();
        var player = yard.Player;
        int hero = player.GetPlayerID();
        // He lies already: a mode that begins brings its own table.
        yard.Do("push 0 0 1");
        player.SetPlayerReduceDamageConfig(HalfOfShotsAndBlasts);
        // Harm through Hit is multiplied by this, harm through the other three doors is not. A
        // shot of 10 costs 10 × 2.0405 × 0.5, about 10.2, while a fist of 10 with the same reducer
        // costs 5.
        float difficulty = player.GetStatsMultiplier();
        // Pins the multiplier before the expectations use it, so that a changed difficulty fails
        // here and not as several odd losses further down.
        Assert.Equal(2.0405f, difficulty, 4);
        (string Door, float Armour, Action<IPlayerManager> Harm, float Health, float ArmourLost)[] cases =
        [
            ("a shot", 0, hit => hit.Hit(Blow(DamageType.Bullet, 10)), 10 * difficulty / 2, 0),
            ("a shot at somebody else", 0, hit => hit.Hit(Blow(DamageType.Bullet, 10) with { OwnerId = hero + 1 }), 0, 0),
            ("his own shot", 0, hit => hit.Hit(Blow(DamageType.Bullet, 10) with { OtherId = hero }), 0, 0),
            ("his own flames", 0, hit => hit.Hit(Flames()), 10 * difficulty, 0),
            ("a fist", 0, hit => hit.HitMelee(Blow(DamageType.Blunt, 10)), 5, 0),
            ("a blast", 0, Blast, 7.5f, 0),
            ("a cloud of shots", 0, hit => hit.HitByVoidZone(hero, -1, 10, DamageType.Bullet, Vector3.Zero), 5, 0),
            ("a fist on armour", 100, hit => hit.HitMelee(Blow(DamageType.Slice, 60)), 42, 6),
            ("a fist on the last of it", 1, hit => hit.HitMelee(Blow(DamageType.Slice, 60)), 57, 1),
            ("water under armour", 100, hit => hit.HitMelee(Blow(DamageType.Water, 10)), 10, 0),
        ];
        foreach (var (door, armour, harm, health, armourLost) in cases)
        {
            // Full health before each case, since the loss is measured from the maximum and would
            // otherwise add up from case to case.
            player.HealPlayer(player.GetPlayerMaxHP());
            // Adds the difference, which may be negative, so that each case begins with exactly
            // its own armour. Armour stops up to 30 % of a blow and gives one point for 3 stopped:
            // with 100 points a blow of 60 loses 18, which costs 6 armour and 42 health. With a
            // single point left it stops 3, and 57 go through. Water goes past the armour and
            // leaves it untouched.
            player.AddArmor(armour - player.GetPlayerArmor());
            harm(player);
            float healthLost = player.GetPlayerMaxHP() - player.GetPlayerHP();
            // The name of the door is part of the compared tuple so that a failure tells which
            // case it was. Tuples compare their floats exactly, which is why both losses go
            // through Round first.
            Assert.Equal((door, health, armourLost), (door, Round(healthLost, health), Round(armour - player.GetPlayerArmor(), armourLost)));
        }

        // OwnerId is whoever is struck and OtherId whoever strikes, with -1 for nobody. That is
        // why a shot with another OwnerId costs him nothing.
        HitParams Blow(DamageType type, float damage) => new() { OwnerId = hero, OtherId = -1, Damage = damage, DamageType = type };

        void Blast(IPlayerManager hit)
            => hit.Explode(hero, -1, Vector3.Zero, Vector3.UnitY, 10, DamageType.Explosion, 0, ForceMode.Impulse, HitCondition.None);

        // Harm that names the hero himself as its source is normally refused, as his own shot
        // shows. The burn condition is what lets it through, so dropping that flag would turn the
        // expected loss into 0.
        HitParams Flames()
        {
            var flames = Blow(DamageType.Fire, 10) with { OtherId = hero };
            flames.ChangeOptionalCondition(HitCondition.BurnStatusEffect, true);
            return flames;
        }

        // Takes over what was expected if it is as near as numbers of this kind come.
        static float Round(float found, float expected) => MathF.Abs(found - expected) < 0.001f ? expected : found;
    }

    [Fact]
    public void A_shell_that_meets_him_neither_fells_nor_hurts_him_by_its_weight_however_fast_it_flies()
    {
        // Without a collision the shell would cover 30 units in the half second and end about 26
        // beyond him. The range checked below therefore proves that it met him and stayed on its
        // own side, so that unchanged health means something.
        using var yard = new Yard();
        float health = yard.Player.GetPlayerHP();
        Body shell;
        using (yard.World.Enter())
        {
            // It has nobody who lets it burst.
            var thing = yard.World.Scenes.Active.AddObject("Shell");
            thing.Layer = yard.World.Layers[MissionLayers.Projectile];
            thing.Transform.Position = yard.Place + new Vector3(0, 1.2f, -4);
            thing.Add(new SphereCollider { Radius = 0.1f });
            // At 60 units a second a ball of radius 0.1 could skip through him between two physics
            // steps; continuous collision makes sure that they touch.
            shell = thing.Add(new Body { Mass = 1, CollisionMode = CollisionMode.Continuous });
            shell.Velocity = Vector3.UnitZ * 60;
        }

        yard.Run(0.5);
        Assert.InRange(shell.Transform.Position.Z - yard.Place.Z, -10, 0);
        Assert.Equal((health, nameof(DefaultPlayerActor)), (yard.Player.GetPlayerHP(), yard.Actor));
    }

    [Fact]
    public void He_falls_once_and_wakes_up_whole()
    {
        using var yard = new Yard();
        var player = yard.Player;
        var told = new List<string>();
        using (yard.World.Enter())
        {
            player.AddListener<PlayerDieEvent>(_ => told.Add("fell"), EventContextType.Scene);
            player.AddListener<PlayerResurrectEvent>(_ => told.Add("woke up"), EventContextType.Scene);
            player.AddArmor(30);
        }
        // Far from where people wake up, so that standing near the origin at the end can't be
        // mistaken for never having moved.
        yard.Put(20, 0.05f, -50);
        var warnings = Warn(yard);
        // Three deadly blows and a command to die, yet the list must hold a single fall: whoever
        // is dead already must not die again or start his return anew.
        for (int i = 0; i < 3; i++) yard.Do("hurt 300");
        yard.Do("die");
        yard.Run(3);
        Assert.Equal((PlayerGameCondition.Dead, 0f), (player.PlayerCurrentCondition(), player.GetPlayerHP()));
        // Time runs at half speed while he lies there and must be back to 1 once he is up.
        Assert.Equal(0.5f, yard.World.Clock.Scale);

        yard.Run(6);
        Assert.Equal((PlayerGameCondition.Alive, player.GetPlayerMaxHP()), (player.PlayerCurrentCondition(), player.GetPlayerHP()));
        Assert.Equal(1, yard.World.Clock.Scale);
        Assert.True(yard.Place.Flat().Length() < 1, "He is not where people wake up.");
        Assert.Equal(["fell", "woke up"], told);
        Assert.Empty(warnings.Shown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_darkness_shows_for_a_moment_from_where_the_last_blow_came_and_nothing_that_hits_him_later(bool isBlast)
    {
        using var yard = new Yard();
        // Inactive objects are searched too, so the emitter is found even while its panel is
        // closed.
        var sign = yard.Find<IBlackoutPanelView>().GetViewObject()!.AllBelow<BloodEmitter>(withInactive: true).Single();
        // A blow that he survives leaves no mark. It comes first to show that the mark belongs to
        // the deadly blow and not to blows in general.
        Strike(10, Vector3.UnitX);
        Assert.Equal((PlayerGameCondition.Alive, 0), (yard.Player.PlayerCurrentCondition(), sign.Fading));
        if (isBlast) Burst(1000, Vector3.UnitX);
        else Strike(1000, Vector3.UnitX);
        Assert.Equal((PlayerGameCondition.Dead, 1), (yard.Player.PlayerCurrentCondition(), sign.Fading));
        yard.Run(0.5);
        // Comes from the opposite side while he is already dead. A second mark would raise the
        // count to 2.
        Strike(10, -Vector3.UnitX);
        Assert.Equal(1, sign.Fading);
        // Two seconds after the deadly blow the mark has faded although he is still dead, so it
        // ends by its own time and not by his waking up.
        yard.Run(1.5);
        Assert.Equal((PlayerGameCondition.Dead, 0), (yard.Player.PlayerCurrentCondition(), sign.Fading));

        void Strike(float damage, Vector3 way)
        {
            using var _ = yard.World.Enter();
            yard.Player.HitMelee(new() { OwnerId = yard.Player.GetPlayerID(), OtherId = -1, Damage = damage, DamageType = DamageType.Blunt, HitDir = way });
        }

        void Burst(float damage, Vector3 way)
        {
            using var _ = yard.World.Enter();
            yard.Player.Explode(yard.Player.GetPlayerID(), -1, Vector3.Zero, way, damage, DamageType.Explosion, 0, ForceMode.Impulse, HitCondition.None);
        }
    }

    [Fact]
    public void A_pause_brings_his_displays_back_only_while_he_lives()
    {
        using var yard = new Yard();
        var displays = yard.Find<ICommonGameView>();
        yard.Do("die");
        // Leaving the menu normally shows the displays again. Here he is dead, so they must stay
        // hidden, and the same steps after his return must leave them visible.
        Pause();
        Assert.False(displays.IsActive());
        yard.Run(15);
        Assert.True(displays.IsActive());
        Pause();
        Assert.True(displays.IsActive());

        void Pause()
        {
            var canvases = yard.Find<ICanvasManager>();
            using var _ = yard.World.Enter();
            // From one page of the menu to another.
            canvases.OpenGlobalView(GlobalView.Menu);
            canvases.OpenGlobalView(GlobalView.Menu);
            canvases.OpenSceneView();
        }
    }

    [Fact]
    public void What_he_spends_comes_back_after_a_rest()
    {
        using var yard = new Yard();
        var player = yard.Player;
        yard.Do("hurt 50");
        player.ConfirmStaminaAction(StaminaActionType.Jump, 10);
        player.ConfirmBreathAction(BreathActionType.Underwater);
        var (health, stamina) = (player.GetPlayerHP(), player.GetPlayerStamina());
        Assert.Equal(50, stamina);
        // Just short of the rest: nothing may have come back yet. The next run therefore holds at
        // most two seconds of recovery, which makes at least 1 health and 10 stamina a second.
        yard.Run(1.9);
        Assert.Equal((health, stamina), (player.GetPlayerHP(), player.GetPlayerStamina()));
        yard.Run(2);
        Assert.InRange(player.GetPlayerHP() - health, 2, 4);
        Assert.InRange(player.GetPlayerStamina() - stamina, 20, 26);
        Assert.Equal(100, player.GetPlayerBreath());
    }

    [Fact]
    public void An_arrest_waits_for_its_scene_and_leads_through_the_jail_to_the_police_station()
    {
        // Takes the place of the film player, so that the test itself decides when the scene of
        // the arrest is over.
        var scenes = new SlowScenes();
        using var yard = new Yard(neighbours: scenes);
        var player = yard.Player;
        var places = yard.World.Scenes.FindComponent<MapPlacesHelper>()!;
        yard.Do("hurt 40");
        var warnings = Warn(yard);
        yard.World.Commands.Run("arrest");
        yard.Run(3);
        // The arrest begins in slow motion and the scene has not been asked for yet; it is
        // requested later, during the ten seconds that follow.
        Assert.Equal((PlayerGameCondition.Arresting, 0.5f, 0), (player.PlayerCurrentCondition(), yard.World.Clock.Scale, scenes.Running.Count));

        // Nothing that happens to him meanwhile spares him the jail.
        yard.Do("hurt 300");
        yard.Run(10);
        Assert.Equal((PlayerGameCondition.Arresting, 1f), (player.PlayerCurrentCondition(), yard.World.Clock.Scale));
        // Assert.Single returns the one stored callback and the extra parentheses call it. This
        // proves that exactly one scene was requested, despite the blows in between, and also ends
        // it.
        using (yard.World.Enter()) Assert.Single(scenes.Running)();
        yard.Run(0.1);
        Assert.Equal((PlayerGameCondition.Arrested, nameof(PrisonerPlayerActor)), (player.PlayerCurrentCondition(), yard.Actor));
        // Both the 40 from before and the 300 during the arrest are made good on the way into
        // jail.
        Assert.Equal(100, player.GetPlayerHP());
        Assert.True(IsAt(PlaceType.Prison));

        // He does nothing in his cell, so it is time alone that releases him.
        yard.Run(122);
        Assert.Equal((PlayerGameCondition.Alive, "DefaultPlayerActor"), (player.PlayerCurrentCondition(), yard.Actor));
        Assert.Empty(warnings.Shown);
        Assert.True(IsAt(PlaceType.Police));
        // Being free on paper is not enough: walking shows that the controls obey him again.
        yard.Hold("W", 1);
        Assert.True(yard.Speed > 4);

        bool IsAt(PlaceType type) => Vector3.Distance(places.GetMapPlacePoint(type).Position, yard.Place) < 0.2f;
    }

    [Fact]
    public void He_cries_out_when_he_is_struck_but_once_for_a_volley()
    {
        using var yard = new Yard();
        for (int volley = 1; volley <= 2; volley++)
        {
            for (int shot = 0; shot < 3; shot++)
                yard.Player.Hit(new() { OwnerId = yard.Player.GetPlayerID(), OtherId = -1, Damage = 5, DamageType = DamageType.Bullet });
            // Three shots in the same instant may start one cry. The second round shows that the
            // cry is held back for a while and not for good, as the pause of 1.2 seconds lets the
            // next one sound.
            Assert.Single(yard.World.Sound.Voices, voice => voice.Clip.Name.StartsWith("player/hit", StringComparison.Ordinal));
            yard.Run(1.2);
        }
    }

    [Fact]
    public void His_heart_is_heard_while_little_health_is_left_but_not_in_a_pause()
    {
        using var yard = new Yard();
        Assert.Equal(0, Heartbeat());
        yard.Do("hurt 80");
        yard.Run(0.3);
        float loudness = Heartbeat();
        Assert.True(loudness > 0);
        yard.Hold("Escape", 0.05);
        yard.Run(0.5);
        // Allows a faint remainder instead of demanding silence, as long as it is under a
        // hundredth of what was heard before the pause.
        Assert.InRange(Heartbeat(), 0, loudness / 100);
        yard.Hold("Escape", 0.05);
        yard.Run(0.5);
        Assert.Equal(loudness, Heartbeat(), 0.001f);
        // Healing lifts him out of the range in which the heart is heard, so the sound must stop
        // by itself and not just grow quieter.
        yard.Player.HealPlayer(30);
        yard.Run(0.3);
        Assert.Equal(0, Heartbeat());

        float Heartbeat()
            => yard.World.Sound.Voices.Where(voice => voice.Clip.Name.StartsWith("player/health", StringComparison.Ordinal)).Sum(voice => voice.Gain);
    }

    /// <summary>Gives him two long warnings, the first of which he still sees.</summary>
    private static MessageStream Warn(Yard yard)
    {
        var hud = yard.Find<ICommonGameUIController>();
        // One message is visible and the other waits behind it, so an empty stream later means
        // that both were dropped. Their length of 300 outlasts the longest test here, about 135
        // seconds, so they can't simply have run out.
        foreach (char sign in "?!") hud.CreateInGameMessage(new(sign, 300), MessageType.Chase);
        yard.Run(0.1);
        var stream = yard.UrgentMessages;
        Assert.Single(stream.Shown);
        return stream;
    }

    /// <summary>
    /// Keeps the callback of a film instead of playing it. Until a test calls it, the game has to
    /// wait as it would for a film still running.
    /// </summary>
    private sealed class SlowScenes : Component, ICutScenesManager
    {
        public List<Action> Running { get; } = [];

        public void PlayCutScene(CutSceneType type, Action over) => Running.Add(over);
    }
}
