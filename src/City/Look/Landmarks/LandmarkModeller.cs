/*
 * Turns a landmark of the plan into a Structure by looking up its shape in a table of drawing
 * methods. Bodies, fences and the parts of the hill go the same way: the workshop gets a name, a
 * frame from FrameOf and a callback that draws into a Draft. Drawing methods can therefore work in
 * coordinates relative to their site, with zero height at pavement level. PlanFences is deferred
 * twice over, since its query runs when enumerated and each function it yields builds a fence only
 * when invoked. The table is the only state, and is not changed once built.
 */
using System.Collections.Frozen;
using System.Numerics;
using Halyard.City.Look.Landmarks.BallastQuay;
using Halyard.City.Look.Landmarks.Bunks;
using Halyard.City.Look.Landmarks.CollegeGreen;
using Halyard.City.Look.Landmarks.CrownHill;
using Halyard.City.Look.Landmarks.Kilns;
using Halyard.City.Look.Landmarks.LanternRow;
using Halyard.City.Look.Landmarks.LongSands;
using Halyard.City.Look.Landmarks.Masts;
using Halyard.City.Look.Landmarks.OldMoorings;
using Halyard.City.Look.Landmarks.PatiencePoint;
using Halyard.City.Look.Landmarks.PlumbPark;
using Halyard.City.Look.Landmarks.Saucers;
using Halyard.City.Look.Landmarks.Stays;
using Halyard.City.Look.Landmarks.Upbeck;
using Halyard.City.Look.Landmarks.WindrowField;
using Halyard.City.Look.Structures;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Landmarks;

/// <summary>Maps every shape that a site of the plan may have to the method that models it.</summary>
internal static class LandmarkModeller
{
    /// <summary>
    /// A plan's shape must equal a key exactly, as the default string comparer heeds case. Entries
    /// are set through the indexer, so a repeated key would quietly replace the earlier one instead
    /// of throwing. Hole.Shape is a shared constant because PlanFences compares against it too, and
    /// a literal here could drift from that test. One class may serve several shapes, as Works does
    /// for "works", "chimney", "kiln" and "steps". A new shape needs an entry here before Make can
    /// draw it.
    /// </summary>
    private static readonly FrozenDictionary<string, Action<Draft, SitePlan>> Drawings = new Dictionary<string, Action<Draft, SitePlan>>
    {
        ["keel"] = TownHall.Draw,
        ["rigged"] = RiggersHall.Draw,
        ["whistle"] = WhistleHouse.Draw,
        ["market"] = FishMarket.Draw,
        ["loft"] = NetLoft.Draw,
        ["drying"] = NetLoft.DrawDryingFloor,
        ["tallship"] = TallShip.Draw,
        ["cleat"] = GreatCleat.Draw,
        ["needle"] = Needle.Draw,
        ["crowned"] = Offices.DrawVane,
        ["umbrella"] = Offices.DrawBumbershoot,
        ["hospital"] = StBrambles.Draw,
        ["garage"] = TidewaterCabs.Draw,
        ["liner"] = EvenKeel.Draw,
        ["theatre"] = Overture.Draw,
        ["gates"] = BridgeGates.Draw,
        ["aunts"] = FourAunts.Draw,
        ["cargo"] = Barge.Draw,
        ["terraces"] = Drydock.Draw,
        ["caisson"] = Drydock.DrawGate,
        ["crane"] = WorkYards.DrawCrane,
        ["stocks"] = WorkYards.DrawStocks,
        ["silos"] = WorkYards.DrawSilos,
        ["kettle"] = Kettle.Draw,
        ["spout"] = Kettle.DrawSpout,
        ["works"] = Works.Draw,
        ["chimney"] = Works.DrawChimney,
        ["kiln"] = Works.DrawKiln,
        ["steps"] = Works.DrawCanalSteps,
        ["bottle"] = LulladeTower.Draw,
        [Anvil.Shape] = Anvil.Draw,
        [Brig.Shape] = Brig.Draw,
        ["dome"] = BudgetDome.Draw,
        ["flat"] = Runways.Draw,
        ["apron"] = Apron.Draw,
        ["veteran"] = Aeroplanes.DrawVeteran,
        ["hangar"] = Airfield.DrawHangar,
        ["terminal"] = Airfield.DrawTerminal,
        ["control"] = Airfield.DrawControlTower,
        ["windsock"] = Windsock.Draw,
        ["wheel"] = BigWheel.Draw,
        ["posts"] = BigWheel.DrawUnpaidHalf,
        ["pool"] = Seaside.DrawLido,
        ["screen"] = Seaside.DrawCinema,
        ["light"] = PatienceLight.Draw,
        ["plumb"] = Plumb.Draw,
        ["kiosk"] = Bandstand.Draw,
        ["college"] = College.Draw,
        [Hole.Shape] = Hole.Draw,
        ["lookout"] = Lookout.Draw,
        ["upper"] = UpperHalyard.Draw,
        ["cup"] = TeaSet.DrawCup,
        ["jug"] = TeaSet.DrawJug,
        ["robots"] = RobotCarPark.Draw,
        ["barn"] = TiedBarn.Draw,
        ["cottage"] = Countryside.DrawCottage,
        ["hat"] = Countryside.DrawHeavyHat,
        ["turbine"] = Countryside.DrawWindWheel,
    }.ToFrozenDictionary();

    /// <summary>
    /// Reading the keys from the table keeps this list in step with what Make can draw. A frozen
    /// dictionary promises no order, so callers should not count on the order of the entries above.
    /// </summary>
    public static IEnumerable<string> Shapes => Drawings.Keys;

    /// <summary>
    /// The frame is computed before the workshop is called, but the shape is looked up inside the
    /// callback. An unknown shape therefore throws KeyNotFoundException when the drawing runs, not
    /// when the callback is created.
    /// </summary>
    public static Structure Make(Landmark landmark, Workshop workshop)
        => workshop.Make(landmark.Plan.Name, FrameOf(landmark), at => Drawings[landmark.Plan.Shape](at, landmark.Plan));

    /// <summary>Plans the fences of landmarks that give way to the camera.</summary>
    public static IEnumerable<Func<Structure>> PlanFences(IEnumerable<Landmark> landmarks, Workshop workshop)
        => from landmark in landmarks
           where landmark.Plan.Shape == Hole.Shape
           select (Func<Structure>)(() => workshop.Make($"Fence of {landmark.Plan.Name}", FrameOf(landmark), at => Hole.DrawFence(at, landmark.Plan))
               with { GivesWay = true });

    /// <summary>Models the hill and what comes and goes on it, in the order of <see cref="HillParts"/>.</summary>
    public static Structure[] MakeHill(Landmark landmark, Workshop workshop)
    {
        // Position is what identifies a part, so adding, removing or moving an element means
        // changing HillParts to match. Only the first element goes through the shape table. The
        // other four call UpperHalyard directly, whatever shape the landmark has, so this method
        // should be given the landmark that UpperHalyard draws.
        return
        [
            Make(landmark, workshop), Part("Washing lines", UpperHalyard.DrawRopes), Part("Knot", UpperHalyard.DrawKnot),
            Part("Complaints", UpperHalyard.DrawComplaints), Part("Park", UpperHalyard.DrawPark),
        ];

        // Each part uses the landmark's own frame, so the separate structures line up with the
        // hill and with each other. The part's name stands in for the plan's name, which the
        // hill's body already carries.
        Structure Part(string name, Action<Draft, SitePlan> draw) => workshop.Make(name, FrameOf(landmark), at => draw(at, landmark.Plan));
    }

    /// <summary>The drawing frame of a landmark. All dry ground lies as high as the pavements.</summary>
    private static Matrix4x4 FrameOf(Landmark landmark)
        => Rotations.Compose(new(landmark.Plan.At.X, landmark.Ground + FootWays.KerbHeight, landmark.Plan.At.Y), Rotations.Yaw(landmark.Plan.Turn), Vector3.One);
}
