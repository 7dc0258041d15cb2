/*
 * Postpones the schedule for 200 frames, in which no face may be due, and then expects the six
 * faces in six frames in a row, without a pause for the long wait.
 */
using System.Numerics;
using Halyard.Desktop.Rendering.Lighting;

namespace Halyard.Desktop.Tests.Rendering;

public sealed class ProbeScheduleTests
{
    [Fact]
    public void Faces_that_waited_for_a_quick_turn_follow_at_once()
    {
        var schedule = new ProbeSchedule();
        for (int frame = 0; frame < 200; frame++)
        {
            schedule.Advance(Vector3.One, isChanging: false);
            schedule.Postpone();
            Assert.Null(schedule.DueFace);
        }
        var faces = new List<int?>();
        for (int frame = 0; frame < 6; frame++)
        {
            schedule.Advance(Vector3.One, isChanging: false);
            faces.Add(schedule.DueFace);
        }
        Assert.Equal([0, 1, 2, 3, 4, 5], faces);
    }
}
