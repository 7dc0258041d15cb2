using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Player.Experience;

namespace Halyard.Game.Mission.Player;

/// <summary>Console commands for the hero.</summary>
internal sealed class HeroCommand(World world, IPlayerManager playerManager, IExpManager expManager, ISlotsManager slotsManager,
    ICurrentActorProcessor currentActorProcessor, ICameraManager cameraManager)
    : Command("hero", "to X Y Z [YAW] | up METRES | stairs PLACE | hurt HEALTH | heal HEALTH | armour PIECES | learn EXPERIENCE | wear ITEM | doff ITEM | "
        + "push X Y Z | die | camera MODE [SETTINGS] | watch [SIDE [ABOVE [METRES]]]: moves, helps or hurts him, or shows him from any side")
{
    private WatchingEye? watch;

    public override string Run(CommandWords words)
    {
        using var _ = world.Enter();
        switch (words[0])
        {
            case "to": Put(new(words.Number(1), words.Number(2), words.Number(3)), words.Number(4, Yaw)); break;
            case "up": Put(playerManager.GetPlayerPosition() + Vector3.UnitY * words.Number(1), Yaw); break;
            case "stairs": PutBeforeStairs(words[1]); break;
            case "hurt": Hurt(words.Number(1)); break;
            case "heal": playerManager.HealPlayer(words.Number(1)); break;
            case "armour": playerManager.AddArmor(words.Number(1)); break;
            case "learn": expManager.AddExperience(words.Number(1)); break;
            case "wear": slotsManager.EquipItem(words[1]); break;
            case "doff": slotsManager.UnequipItem(words[1]); break;
            case "push": Push(new(words.Number(1), words.Number(2), words.Number(3))); break;
            case "die": playerManager.CallDie(); break;
            case "camera": cameraManager.SetMode(words[1], words.Count > 2 ? words[2] : ""); break;
            case "watch": Watch(words); break;
            default: throw new CommandException($"Nobody can do \"{words[0]}\" to the hero.");
        }
        return "";
    }

    private float Yaw => playerManager.GetPlayerTransform().Euler.Y;

    private void Hurt(float damage)
        => playerManager.Hit(new() { OwnerId = playerManager.GetPlayerID(), OtherId = -1, Damage = damage, DamageType = DamageType.Blunt });

    private void Put(Vector3 place, float yaw) => playerManager.TeleportPlayer(place, Rotations.Yaw(yaw), true, 0);

    private void PutBeforeStairs(string place)
    {
        var all = world.Scenes.FindComponent<WayUp>()?.Object.Root.AllBelow<WayUp>() ?? [];
        var way = all.FirstOrDefault(stairs => stairs.Object.Parent!.Name.StartsWith(place, StringComparison.Ordinal))?.Points
            ?? throw new CommandException($"No place whose name begins with \"{place}\" has stairs.");
        Put(way[0] + Vector3.UnitY * 0.3f, Rotations.Look((way[1] - way[0]).Flat()).ToEuler().Y);
    }

    /// <summary>Throws him as a blast does, with a velocity in metres a second.</summary>
    private void Push(Vector3 velocity)
    {
        var actor = currentActorProcessor.GetCurrentActor();
        actor.PlayerExplode(velocity.Unit(), DamageType.Explosion, velocity.Length() * 11, ForceMode.VelocityChange);
    }

    /// <summary>Watches him from a side; without one the game's own camera takes over again.</summary>
    private void Watch(CommandWords words)
    {
        if (words.Count < 2)
        {
            watch?.Object.Destroy();
            watch = null;
            return;
        }
        watch ??= playerManager.GetPlayerTransform().Object.Scene.AddObject("Watching eye").Add(new WatchingEye
        {
            PlayerManager = playerManager,
            Blinded = world.Picture.MainEye ?? throw new CommandException("Nobody sees the hero now."),
        });
        watch.Side = new(words.Number(1), words.Number(2, 10));
        watch.Distance = words.Number(3, 3);
    }
}
