using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Location.Ambient;

/// <summary>Plays one ambient sound with the single things that belong to it, and cross-fades where the player enters another area or dives.</summary>
[Singleton]
public sealed class AmbientManager : Component, IBean, IPostResolved
{
    private const float WaterTimeThreshold = 0.8f, CrossFadeTime = 2;

    /// <summary>Metres above the sea up to which it is all around him, and its least depth: who wades still hears the shore.</summary>
    private const float SeaReach = 8, SeaDepth = 1.2f;

    /// <summary>Metres to the water within which the surf is all that he hears of a place, and the height of a bank that shuts it out.</summary>
    private const float ShoreReach = 21, ShoreHeight = 5;

    /// <summary>Metres between two looks for the water's edge, and its greatest depth there: the sea doesn't break on a quay.</summary>
    private const float ShoreStep = 7, ShoreDepth = 2;

    /// <summary>Greatest height of a surface that is still the sea's, and no lake's.</summary>
    private const float SeaLevel = 0.5f;

    /// <summary>What follows the name of an ambient sound in that of its birds, bells and voices. Not every one has them.</summary>
    private const string Life = "/Life";

    /// <summary>Seconds for which birds and idle talk are silent after a bang, those in which they fall silent, and those in which they come back.</summary>
    private const float FrightSeconds = 20, HushTime = 0.6f, ReturnTime = 8;

    /// <summary>Metres in one frame that nobody goes: he was put there.</summary>
    private const float Leap = 20;

    private readonly SlowUpdateProc search;

    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    private LocationAmbient? ambient;
    private int curAmbientID = -1, lifeId = -1;
    private string curAmbientString = "";
    private float waterTimer = WaterTimeThreshold;
    private bool isUnderwater, isWet, isHushed;
    private Vector3 lastPlace;

    public AmbientManager() => search = new(Search, 4);

    public void PostResolved() => loadSceneManager.OnLocation(_ => Begin(loadSceneManager.GetCurrentLocationName()));

    protected override void OnFrame()
    {
        if (ambient == null) return;
        if (ambient.UnderwaterSound != "") CheckWater(ambient.UnderwaterSound);
        var place = playerManager.GetPlayerPosition();
        ListenForBangs();
        // Before the streets are there, the sea lies open under them.
        if (isUnderwater || World.Companion<LocationGround>().IsComing(place)) return;
        bool wasPut = Vector3.Distance(place, lastPlace) > Leap;
        lastPlace = place;
        bool wasWet = isWet;
        isWet = waterManager.IsInWater(place);
        if ((isWet && !wasWet) || wasPut) search.CallTick(resetTimer: true);
        else search.ProceedOnFixedUpdate();
    }

    private void Begin(string location)
    {
        ambient = databaseManager.GetAllInfoByType<LocationAmbient>().FirstOrDefault(known => known.GetName() == location + "/Ambient");
        if (ambient == null) World.Log.Warn($"\"{location}\" has no sound of its own.");
        else search.UpdateTime = ambient.UpdateAmbientTime;
        waterTimer = WaterTimeThreshold;
    }

    /// <summary>Tells whether the picture is under water. Short dips add up until he has been above it for a while.</summary>
    private void CheckWater(string sound)
    {
        if (waterManager.IsInWater(cameraManager.GetGameCameraPosition()))
        {
            if (waterTimer > 0) waterTimer -= Clock.Delta;
            else isUnderwater = true;
            if (isUnderwater) Change(sound);
        }
        else if (isUnderwater)
        {
            isUnderwater = false;
            waterTimer = WaterTimeThreshold;
            search.CallTick(resetTimer: true);
        }
    }

    private void Search()
    {
        // A cell has its own sound, and its walls keep out that of the street.
        if (playerManager.PlayerCurrentCondition() == PlayerGameCondition.Arrested)
        {
            Change("");
            return;
        }
        var place = playerManager.GetPlayerPosition();
        if (ambient!.WaterSound != "" && IsAboveSea(place, out float height))
        {
            Change(height < SeaReach ? ambient.WaterSound : ambient.HeightSound);
            return;
        }
        if (ambient.ShoreSound != "" && IsAtShore(place))
        {
            Change(ambient.ShoreSound);
            return;
        }
        foreach (var area in ambient.BoundSoundList)
        {
            if (!area.Contains(place)) continue;
            Change(AtThisHour(area.SoundString));
            return;
        }
        string nearest = "";
        float least = float.PositiveInfinity;
        foreach (var point in ambient.PointSoundList)
        {
            float distance = Vector3.DistanceSquared(point.Position, place);
            if (distance <= least) (nearest, least) = (point.SoundString, distance);
        }
        if (nearest != "") Change(AtThisHour(nearest));
    }

    /// <summary>Whether he swims, sails, hangs or flies over open water, and is not on a quay or bridge.</summary>
    private bool IsAboveSea(Vector3 place, out float height)
    {
        height = 0;
        if (!waterManager.IsInWater(place - Vector3.UnitY * SeaDepth, out float surface)
            && !waterManager.IsInWater(place.WithY(MathF.Min(place.Y, 0) - SeaDepth), out surface)) return false;
        height = place.Y - surface;
        return !World.Physics.IsBlocked(place + Vector3.UnitY, place.WithY(surface - SeaDepth), MissionLayers.FixedGround(World.Layers));
    }

    /// <summary>Whether the sea runs up a beach close to him, or round his legs.</summary>
    private bool IsAtShore(Vector3 place)
    {
        if (place.Y > ShoreHeight) return false;
        var ground = MissionLayers.FixedGround(World.Layers);
        for (float away = 0; away <= ShoreReach; away += ShoreStep)
        {
            for (int turn = 0; turn < 360; turn += away > 0 ? 45 : 360)
            {
                var above = (place + Vector3.Transform(Vector3.UnitZ * away, Rotations.Yaw(turn))).WithY(ShoreHeight + 1);
                var bed = World.Physics.Ray(above, -Vector3.UnitY, ShoreHeight + 1 + ShoreDepth, ground);
                if (bed.Found && waterManager.IsInWater(bed.Point, out float surface) && surface < SeaLevel) return true;
            }
        }
        return false;
    }

    private string AtThisHour(string sound)
    {
        if (SunPath.At(World.Picture.Hour).Y > 0) return sound;
        foreach (var pair in ambient!.NightSoundList)
            if (pair.ByDay == sound) return pair.ByNight;
        return sound;
    }

    private void Change(string sound)
    {
        if (sound == curAmbientString && soundManager.IsPlaying(curAmbientID)) return;
        curAmbientID = soundManager.IsPlaying(curAmbientID) ? soundManager.CrossfadeTo(curAmbientID, sound, CrossFadeTime) : soundManager.Play(sound, 0);
        curAmbientString = sound;
        ChangeLife(CrossFadeTime);
    }

    /// <summary>Hushes birds and idle talk at the first shot. They come back once it has been quiet for a while.</summary>
    private void ListenForBangs()
    {
        bool wasHushed = isHushed;
        isHushed = Clock.UnscaledNow < soundManager.LastBang + FrightSeconds;
        if (isHushed != wasHushed) ChangeLife(isHushed ? HushTime : ReturnTime);
    }

    private void ChangeLife(float time)
    {
        var life = isHushed ? null : databaseManager.FindInfo<SoundInfo>(curAmbientString + Life);
        lifeId = soundManager.CrossfadeTo(lifeId, life?.GetName() ?? "", time);
    }
}
