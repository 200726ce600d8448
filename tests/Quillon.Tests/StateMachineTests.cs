namespace Quillon.Tests;

public class StateMachineTests
{
    private enum Door { Closed, Open, Broken }

    [Fact]
    public void States_find_their_handlers_by_name()
    {
        var owner = new WoodenDoor();
        var machine = new StateMachine<Door>(owner);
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
    public void An_update_allocates_nothing()
    {
        var machine = new StateMachine<Door>(new WoodenDoor { Quiet = true });
        machine.SetState(Door.Open);
        machine.UpdateStateChanges();
        machine.Update(0.1f);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++)
        {
            machine.UpdateStateChanges();
            machine.Update(0.1f);
            machine.LateUpdate();
        }
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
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

        private bool LetsThrough_Open() => true;
    }
}
