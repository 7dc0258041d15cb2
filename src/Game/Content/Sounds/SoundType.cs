/*
 * Gives code compile-time names for the sounds it plays, so that a misspelt constant fails to
 * build instead of failing at playback. The text, not the constant's name, is what has to agree
 * with the sound's record and its entry in the sound library. Renaming a constant leaves the data
 * alone; changing its text means changing both of those too.
 */
namespace Halyard.Game.Content;

/// <summary>Names of the sounds that the code plays. Records name others.</summary>
public static class SoundType
{
    public const string Gull = "Ambient/Gull", Wings = "Ambient/Wings", Train = "Ambient/Train";

    public const string GravigunShot = "Attack/Gravigun/Shoot";
    /// <summary>
    /// The text is not spelled like the constant, so copy it exactly when looking for the record.
    /// </summary>
    public const string LightningStrike = "Attack/LigtingStrike";
    public const string MeleeAttack = "Attack/Melee";
    public const string SmallExplosion = "Attack/Explosion/FireSmall";

    public const string BodyToBody = "Hit/BodyToBody";
    public const string BulletOnBody = "Hit/Bullet/Body";
    public const string BulletOnStone = "Hit/Bullet/Stone";
    public const string CriticalHitMark = "Hit/CriticalHitMark";
    public const string HitMark = "Hit/HitMark";
    public const string MeleeOnBody = "Hit/Melee/Body";
    public const string MeleeOnStone = "Hit/Melee/Stone";

    public const string JetpackEngine = "Jetpack/Engine";

    public const string HumanRun = "Move/HumanRun";
    public const string HumanWalk = "Move/HumanWalk";
    public const string Jump = "Move/Jump";
    public const string Land = "Move/Land";
    public const string LandHard = "Move/LandHard";
    /// <summary>
    /// Differs from RobotWorkingSound only by "Slow" in the text; the two are separate sounds with
    /// separate records.
    /// </summary>
    public const string RobotWorkingSlowSound = "Move/RobotWorkingSlowSound";
    public const string TransformerMove = "Move/Transformer";
    public const string TransformerFastMove = "Move/TransformerFast";
    public const string Scrape = "Move/Scrape";
    public const string RobotWorkingSound = "Move/RobotWorkingSound";
    public const string Splash = "Move/Splash";
    public const string Plunge = "Move/Plunge";

    public const string MenuMusic = "Music/MenuMusic";

    public const string CollectibleFound = "Pickup/Collectible";

    public const string PlayerDeath = "Player/Death", PlayerHit = "Player/Hit", LevelUp = "Player/LevelUp";

    public const string ButtonClick = "UI/ButtonClick", MenuTabSelect = "UI/MenuTabSelect", MenuOpen = "UI/Open", MenuClose = "UI/Close";
    public const string QuestComplete = "Quest/Complete", QuestFail = "Quest/Fail", QuestPhone = "Quest/Phone";
    /// <summary>
    /// Shares its name with the Reward struct of this namespace; outside this class it is reached
    /// as SoundType.Reward.
    /// </summary>
    public const string Reward = "UI/Reward";
    public const string Refused = "UI/Refused";
    public const string AdvertJingle = "UI/AdvertJingle";
    public const string SliderTick = "UI/Slider";
    public const string Type = "UI/Type";

    public const string TalkingBoss = "Talk/Boss", TalkingMan = "Talk/Man", TalkingWoman = "Talk/Woman";

    /// <summary>
    /// The prefix of a text does not always follow the constant's neighbours: one of these is under
    /// UI and the other under Player.
    /// </summary>
    public const string RadioTuning = "UI/Tuning", Ward = "Player/Ward";

    public const string ChooseGun = "Weapon/ChooseGun";
    public const string Swim = "Player/Swim";
    public const string BreathLow = "Player/BreathLow", BreathShort = "Player/BreathShort", Gasp = "Player/Gasp", HealthLow = "Player/HealthLow";
    /// <summary>
    /// The text is under Parachute, so a search for the constant's name among the records will not
    /// find it.
    /// </summary>
    public const string Wind = "Parachute/AmbientWind";
    public const string JetpackSteam = "Jetpack/Steam";
    public const string SkateboardRoll = "Move/Skateboard/Roll";
    public const string SkateboardClack = "Move/Skateboard/Clack";
    public const string Shutter = "UI/Shutter";
}
