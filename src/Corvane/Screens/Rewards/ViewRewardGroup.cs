using Corvane.Data.Rewards;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Rewards;

/// <summary>Shows what a bundle brings, as many things of it as there are places.</summary>
public sealed class ViewRewardGroup : ViewBase<ViewRewardGroupParameters>
{
    private readonly ViewReward[] m_viewRewards = [];

    public Bindable<string> LabelText { get; } = new("");

    protected override void OnSetup(ViewRewardGroupParameters parameters)
    {
        LabelText.Value = parameters.Text;
        List<ViewRewardParameters> rewards = StoreBundleDefinition.Get(parameters.Bundle)?.GetAllRewardViewParameters(simplified: false) ?? [];
        for (int i = 0; i < m_viewRewards.Length; i++)
        {
            m_viewRewards[i].SetActive(i < rewards.Count);
            if (i < rewards.Count)
            {
                m_viewRewards[i].Refresh(rewards[i]);
            }
        }
    }
}
