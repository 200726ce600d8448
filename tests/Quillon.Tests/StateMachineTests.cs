namespace Quillon.Tests;

public class StateMachineTests
{
    private enum Door { Closed, Open, Broken }

    [Fact]
    public void States_find_their_handlers_by_name()
    {
        var owner = new WoodenDoor();
        var machine = new StateMachine<Door>(owner);
        machine.RegisterExtendedMethod("LetsThrough");
        machine.UpdateStateChanges();
        machine.SetState(Door.Open, data: "gently");
        machine.UpdateStateChanges();
        machine.Update(0.5f);
        machine.Update(0.25f);
        machine.UpdateStateChanges();
        Assert.Equal((0.75f, Door.Closed, true), (machine.getTimeInState, machine.getPreviousState, machine.CallExtendedMethod<bool>("LetsThrough", out _)));
        machine.SetState(Door.Open, retriggerIfSame: true);
        machine.UpdateStateChanges();
        machine.SetState(Door.Broken);
        machine.UpdateStateChanges();
        machine.CallExtendedMethod<bool>("LetsThrough", out bool valid);
        Assert.False(valid);
        Assert.Equal("closed, unlock, open gently, 0.5, 0.25, leave, open , leave", string.Join(", ", owner.Story));
    }

    [Fact]
    public void An_exported_state_goes_on_in_another_machine()
    {
        WoodenDoor owner = new(), other = new();
        StateMachine<Door> from = new(owner), to = new(other);
        from.SetState(Door.Open);
        from.UpdateStateChanges();
        from.Update(0.5f);
        from.SetState(Door.Broken);
        to.ImportState(from.ExportState());
        Assert.Equal((Door.Open, Door.Broken, 0.5f), (to.getState, to.GetPendingState, to.getTimeInState));
        to.UpdateStateChanges();
        Assert.Equal(["ajar"], other.Story);
    }

    [Fact]
    public void Two_handlers_of_one_name_are_an_error() => Assert.Throws<System.Reflection.AmbiguousMatchException>(() => new StateMachine<Door>(new TwoWayDoor()));

    [Fact]
    public void An_update_allocates_nothing()
    {
        var machine = new StateMachine<Door>(new WoodenDoor { Quiet = true });
        machine.SetState(Door.Open);
        long least = long.MaxValue;                                         // the runtime may take some memory of its own meanwhile
        for (int i = 0; i < 100; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            machine.UpdateStateChanges();
            machine.Update(0.1f);
            machine.LateUpdate();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
    }

    private class AnyDoor
    {
        public List<string> Story { get; } = [];

        public bool Quiet { get; init; }

        protected virtual void Update_Open(float delta) => Story.Add("never");

        private void Enter_Closed() => Story.Add("closed");

        private void Exit_Closed() => Story.Add("unlock");
    }

    private sealed class WoodenDoor : AnyDoor
    {
        protected override void Update_Open(float delta)
        {
            if (!Quiet)
            {
                Story.Add(delta.ToString(System.Globalization.CultureInfo.InvariantCulture));
            }
        }

        private void Enter_Open(object? how) => Story.Add($"open {how}");

        private void Exit_Open() => Story.Add("leave");

        private string Export_Open() => "ajar";

        private void Import_Open(string how) => Story.Add(how);

        private bool LetsThrough_Open() => true;
    }

    private sealed class TwoWayDoor
    {
        private void Enter_Open() { }

        private void Enter_Open(object? how) { }
    }
}
