using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Meta.Economy;
using Corvane.Screens.Flow;
using Corvane.Screens.Store;
using Corvane.Ui.Binding;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Screens.App;

/// <summary>What the player can spend, at the upper edge of every page that wants it there.</summary>
public sealed class PlayerMainStatsBar : GuiPageContent
{
    private const float SecondsBetweenPages = 0.4f;

    private readonly QXSlideAnimator m_slider = null!;
    private readonly IntCounter m_coins = null!;
    private double m_unwantedSince = double.MinValue;

    /// <summary>What the counters of the scene show.</summary>
    public Dictionary<Resource, Bindable<long>> Amounts { get; } = new() { [Resource.SoftCurrencyA] = new(), [Resource.HardCurrencyA] = new() };

    public Bindable<bool> IsShown { get; } = new();

    /// <summary>What has slid away, or lies beneath something else together with the page, cannot be selected either.</summary>
    public Bindable<bool> IsUsable { get; } = new();

    /// <summary>The store is open, and sells coins. Nobody is led away from a box that opens.</summary>
    public bool CanBuyCoins => !AppFlow.Offline && MenuSystem.Instance.CurrentPageID != (int)MenuPageIdentifier.bundle_opening;

    /// <summary>Leads to the coins in the store.</summary>
    public void Action_BuyCoins()
    {
        if (DialogSystem.Instance.Empty)
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.store_page, new StorePageParameters(StoreBundles.SoftCurrencyABundle1));
        }
    }

    /// <summary>Amounts change by the server's answers, by purchases under way and by rewards that arrive.</summary>
    protected override void OnEnable()
    {
        ResourceState.OnResourceChanged += OnResourceChanged;
        RESTPrediction.OnChanged += ShowAmounts;
        ResourceManager.OnVisibleChanged += ShowAmounts;
        QXEventDispatch.RegisterInterest(EventNames.OnCoinsOnTheirWay, this);
        ShowAmounts();
    }

    protected override void OnDisable()
    {
        ResourceState.OnResourceChanged -= OnResourceChanged;
        RESTPrediction.OnChanged -= ShowAmounts;
        ResourceManager.OnVisibleChanged -= ShowAmounts;
        QXEventDispatch.UnregisterAllInterests(this);
    }

    /// <summary>From one page to the next there are a few frames without any; the bar goes when the next one does without it.</summary>
    protected override void Update()
    {
        m_unwantedSince = PlayerStatsBarActivator.IsWanted ? Time.UnscaledNow : m_unwantedSince;
        bool isBetweenPages = MenuSystem.Instance.CurrentPage.OrNull() is not { CurrentState: GuiPage.State.Opening or GuiPage.State.Showing };
        bool isShown = GameFlow.Instance is not { RaceFlowInProgress: true }
            && (PlayerStatsBarActivator.IsWanted || (isBetweenPages && Time.UnscaledNow - m_unwantedSince < SecondsBetweenPages));
        IsUsable.Value = isShown && MenuSystem.Instance.CurrentPage.OrNull() is not { IsCovered: true };
        if (isShown != IsShown)
        {
            IsShown.Value = isShown;
            if (isShown)
            {
                m_slider.SlideOn();
            }
            else
            {
                m_slider.SlideOff();
            }
        }
    }

    /// <summary>Coins count when they arrive. A number that the player has before his eyes is never taken back for that.</summary>
    private void Event_OnCoinsOnTheirWay(int coins, float seconds)
    {
        if (!IsShown && coins <= ResourceManager.GetResource(Resource.SoftCurrencyA))
        {
            ResourceManager.HoldBack(Resource.SoftCurrencyA, coins, seconds);
            m_coins.SkipCounter();
        }
    }

    private void OnResourceChanged(Resource resource, int amount)
    {
        if (Amounts.ContainsKey(resource))
        {
            ShowAmounts();
        }
    }

    private void ShowAmounts()
    {
        foreach ((Resource resource, Bindable<long> amount) in Amounts)
        {
            amount.Value = ResourceManager.GetVisibleResource(resource);
        }
    }
}
