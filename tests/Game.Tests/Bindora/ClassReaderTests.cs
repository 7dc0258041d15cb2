using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Tests.Bindora;

public sealed class ClassReaderTests
{
    [Fact]
    public void The_first_object_of_a_class_needs_no_reflection()
    {
        ClassReader.ReadAll();
        long before = GC.GetAllocatedBytesForCurrentThread();
        int fields = BeanClass.Of(typeof(VehicleCrew)).Fields.Length;
        var callbacks = CallbackFinder.Of(typeof(PedestrianManager));
        long read = GC.GetAllocatedBytesForCurrentThread() - before;
        Assert.True(fields > 0);
        Assert.Equal(Callbacks.Step | Callbacks.Frame, callbacks);
        Assert.Equal(0, read);
    }
}
