namespace Halyard.City.Streets;

public enum MarkKind
{
    Line, Divider, StopLine, Crossing, Bay, Arrow, Patch, Seam, Rail, Tyre, Stain, NewLane, Grip, CycleLane,
    Edging, Border, Joint, Cover, Filling, Tuft, Collar, Bleached
}
