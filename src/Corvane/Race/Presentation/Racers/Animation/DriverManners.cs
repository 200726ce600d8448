namespace Corvane.Race.Presentation;

/// <summary>What drivers do when something happens, and how each of them does it.</summary>
public sealed class DriverManners : DataAsset
{
    /// <summary>The gestures that drivers share, by the names of the clips.</summary>
    public AnimationClip[] Gestures { get; set; } = [];

    public DriverManner[] Manners { get; set; } = [];

    /// <summary>Gives an animator the driver's gestures for what can happen, each as a state with the occasion's name.</summary>
    public DriverManner Teach(Animator animator, string driver)
    {
        DriverManner manner = Array.Find(Manners, one => one.Driver == driver) ?? throw new ArgumentException($"{Name} has no driver '{driver}'", nameof(driver));
        animator.States = [new AnimatorState { Name = "rest" }, .. manner.Occasions.Select(occasion => new AnimatorState
        {
            Name = occasion.Name,
            Clip = Array.Find(Gestures, gesture => gesture.Name == occasion.Gesture).OrNull() ?? throw new ArgumentException($"{Name} has no gesture '{occasion.Gesture}'"),
            Speed = manner.Pace,
            Next = "rest",
        })];
        return manner;
    }
}
