/*
 * Lists what a notice can be about; each value but None needs a row in Notification's table, or
 * CreateNotification throws.
 */
namespace Halyard.Game.Global.Notices;

public enum SituationType
{
    None = 0, Drowning = 1, Burning = 2, Poisoned = 3, Slowing = 4, Rusting = 5, Stranded = 6, Wedged = 7, EngineDrowned = 8, VehicleAblaze = 9, Aground = 10,
    BuffActivated = 11, BuffDeactivated = 12, TakeOff = 13, NoParachute = 14, TaskFirst = 15, NothingToLift = 16, NoThrow = 17, NoWayIn = 18,
    NoKick = 19, LockedPlane = 20, GuardedGround = 21,
}
