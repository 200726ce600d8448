using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Rewards;

/// <summary>A line of rewards: what it is for, and the bundle that brings them.</summary>
public sealed class ViewRewardGroupParameters(StoreBundles bundle, string text) : ViewParameters
{
    public StoreBundles Bundle { get; } = bundle;

    public string Text { get; } = text;
}
