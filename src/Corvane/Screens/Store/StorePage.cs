using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data.Store;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Platform;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>The store: tabs with shelves, and the chosen offer at large. Tab, place and offer stay through a purchase, a new league and a change of events.</summary>
public sealed class StorePage : GuiPageContent
{
    private readonly StoreSubPages m_initialPage = StoreSubPages.Glimlets;
    private readonly Transform m_tabButtonRoot = null!;
    private readonly string m_tabButtonTemplate = "store_tab";
    private readonly Transform m_subPageRoot = null!;
    private readonly string m_subPageTemplate = "store_sub_page";
    private readonly StoreFront m_storefront = null!;
    private readonly Transform m_picture = null!;
    private readonly TransitionVisualVariant m_detailsTransitionVariant = TransitionVisualVariant.CutoutDiagonal;
    private readonly List<(StoreSubPages Id, ViewStoreSubPage Button, StoreSubPage Content)> m_tabs = [];
    private readonly Dictionary<StoreSubPages, StoreBundles> m_chosen = [];
    private StoreBundleDefinitionView? m_offer;

    /// <summary>What the player has bought last, as long as nothing else is looked at.</summary>
    private StoreBundles m_bought;

    /// <summary>What the page was opened for. The way back from another page leads to the offer that was left, not to that one again.</summary>
    private GuiPageParameters? m_openedFor;
    private bool m_isStale;

    /// <summary>The open tab.</summary>
    public Bindable<StoreSubPages> TabSelected { get; } = new();

    public Bindable<bool> AppOffline { get; } = new();

    /// <summary>A purchase waits for the server, and no other one can begin.</summary>
    public Bindable<bool> IsPurchaseProcessing { get; } = new();

    /// <summary>The chosen offer can be bought, or the player can read what is missing.</summary>
    public Bindable<bool> CanBuy { get; } = new();

    /// <summary>What the first action says: the price, or why there is nothing to buy.</summary>
    public Bindable<string> BuyLabel { get; } = new("");

    public Bindable<Sprite?> BuyIcon { get; } = new();

    public Bindable<bool> HasBuyIcon { get; } = new();

    protected internal override Selectable? FirstSelected => m_offer.OrNull()?.Button;

    private StoreSubPage? Shown => m_tabs.Find(tab => tab.Id == TabSelected).Content;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        Listen();
        Refresh();
        if (parameters != m_openedFor)
        {
            m_openedFor = parameters;
            Open(parameters);
        }
    }

    /// <summary>Somebody in the store wants another offer.</summary>
    public override void OnEnter(GuiPageParameters? parameters) => Open(parameters);

    public void SetCurrentScreen(StoreSubPages page)
    {
        TabSelected.Value = page;
        foreach ((StoreSubPages id, ViewStoreSubPage button, StoreSubPage content) in m_tabs)
        {
            button.ActivePage.Value = id == page;
            content.SceneObject.SetActive(id == page);
        }
        ChooseAgain();
        if (m_offer.OrNull() is { } offer && IsActiveAndEnabled)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(offer.Button);
        }
    }

    public void Action_SwitchToNextPage() => Turn(1);

    public void Action_SwitchToPreviousPage() => Turn(-1);

    /// <summary>Asks whether the player wants to pay for the chosen offer.</summary>
    public void Action_Buy()
    {
        if (CanBuy && m_offer is { Definition: { } offer } && DialogSystem.Instance.Empty)
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.confirm_purchase, new ConfirmPurchaseDialogParameters(offer.StoreBundleID, m_offer.EventEnrolment) { IsAgain = offer.StoreBundleID == m_bought });
        }
    }

    /// <summary>Tells why the chosen offer cannot be bought.</summary>
    public void Action_SayWhyNot()
    {
        if (!IsPurchaseProcessing)
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString(AppOffline ? "TITLE_OFFLINE_MODE" : "LABEL_STORE_PURCHASE_LIMIT_REACHED"), pushMessageToFront: true);
        }
    }

    /// <summary>The server may go away, and an answer may change what is on offer, at any time.</summary>
    protected override void Update()
    {
        bool isExpired = m_offer.OrNull()?.HasExpired == true;
        if (m_isStale || isExpired)
        {
            Refresh();
        }
        if (AppOffline != AppFlow.Offline || IsPurchaseProcessing != StoreManager.IsPurchasing)
        {
            ShowAction();
        }
    }

    private static bool HasShelves(StoreSubPageDefinition page) => page.Enabled && GetShelves(page.StoreSubPage).Any(shelf => shelf.LayoutDefinition.Contents.Count > 0);

    /// <summary>An event is still seen for a while after its end, but sells nothing more.</summary>
    private static IReadOnlyList<StoreLayout> GetShelves(StoreSubPages page) =>
        [.. StoreManager.GetActiveStoreBundleLayoutDefinitions(page).Where(shelf => !(shelf.EventEnrolment?.End <= ServerTime.CurrentTime))];

    private void Listen()
    {
        PlayerStateManager.Instance!.LocalPlayerStateUpdated += OnPlayerChanged;
        EventManager.OnStoreEventsListUpdated += MarkAsStale;
        StoreManager.OnPurchaseComplete += OnPurchased;
        ViewGlimletState.OnShowDetails += OnShowDetails;
        ControlMapping.Subscribe(GameInput.TabNext, OnNext, InputTrigger.Down);
        ControlMapping.Subscribe(GameInput.TabPrevious, OnPrevious, InputTrigger.Down);
        AtHide(() =>
        {
            if (PlayerStateManager.Instance.OrNull() is { } players)
            {
                players.LocalPlayerStateUpdated -= OnPlayerChanged;
            }
            EventManager.OnStoreEventsListUpdated -= MarkAsStale;
            StoreManager.OnPurchaseComplete -= OnPurchased;
            ViewGlimletState.OnShowDetails -= OnShowDetails;
            ControlMapping.Unsubscribe(GameInput.TabNext, OnNext);
            ControlMapping.Unsubscribe(GameInput.TabPrevious, OnPrevious);
            ProcessManager.GetSystemSafe<ClientNotificationManager>()?.MarkCategorySeen(ClientNotificationCategory.StoreEvents);
        });
    }

    private void OnPlayerChanged(LocalPlayerState player) => MarkAsStale();

    private void MarkAsStale() => m_isStale = true;

    private void OnShowDetails(ViewGlimletState powerUp)
    {
        if (ParentPage.IsUsable && DialogSystem.Instance.Empty)
        {
            MenuSystem.Instance.MoveToPage(m_detailsTransitionVariant, MenuPageIdentifier.glimlet_info_page, new UpgradeGlimletDialogParameters(powerUp.Glimlet));
        }
    }

    private void OnNext(float value) => Turn(1);

    private void OnPrevious(float value) => Turn(-1);

    /// <summary>Keys do no more than the tabs could: nothing under a dialog.</summary>
    private void Turn(int way)
    {
        if (m_tabs.Count > 1 && DialogSystem.Instance.Empty)
        {
            SetCurrentScreen(m_tabs[(m_tabs.FindIndex(tab => tab.Id == TabSelected) + way + m_tabs.Count) % m_tabs.Count].Id);
        }
    }

    private void Open(GuiPageParameters? parameters)
    {
        if (parameters is StorePageParameters { Offer: var wanted } && m_tabs.Find(tab => tab.Content.Offers.Any(offer => offer.Definition?.StoreBundleID == wanted)) is { Content: not null } holder)
        {
            m_chosen[holder.Id] = wanted;
            SetCurrentScreen(holder.Id);
        }
    }

    private void Refresh()
    {
        m_isStale = false;
        StoreSubPageDefinition[] open = [.. StoreSubPageDefinition.GetAll().Where(HasShelves).Order()];
        if (!open.Select(page => page.StoreSubPage).SequenceEqual(m_tabs.Select(tab => tab.Id)))
        {
            MakeTabs(open);
        }
        foreach ((StoreSubPages id, _, StoreSubPage content) in m_tabs)
        {
            content.Show(GetShelves(id));
        }
        if (m_tabs.Count > 0 && Shown == null)
        {
            SetCurrentScreen(m_tabs.Exists(tab => tab.Id == m_initialPage) ? m_initialPage : m_tabs[0].Id);
        }
        else
        {
            ChooseAgain();
        }
    }

    private void MakeTabs(IReadOnlyList<StoreSubPageDefinition> pages)
    {
        foreach ((_, ViewStoreSubPage button, StoreSubPage content) in m_tabs)
        {
            Destroy(button.SceneObject);
            Destroy(content.SceneObject);
        }
        m_tabs.Clear();
        m_offer = null;
        foreach (StoreSubPageDefinition page in pages)
        {
            ViewStoreSubPage button = Instantiate(Engine.Resources.Load<SceneObject>(m_tabButtonTemplate)!, m_tabButtonRoot).GetComponent<ViewStoreSubPage>()!;
            button.Setup(new ViewStoreSubPageParameters(page));
            button.OnOpened += SetCurrentScreen;
            StoreSubPage content = Instantiate(Engine.Resources.Load<SceneObject>(m_subPageTemplate)!, m_subPageRoot).GetComponent<StoreSubPage>()!;
            content.OnNavigated += Choose;
            content.OnSubmitted += Submit;
            bool isShown = page.StoreSubPage == TabSelected;
            button.ActivePage.Value = isShown;
            content.SceneObject.SetActive(isShown);
            m_tabs.Add((page.StoreSubPage, button, content));
        }
        m_tabButtonRoot.SceneObject.SetActive(m_tabs.Count > 1);
    }

    /// <summary>The offer that was chosen last in the open tab, or its neighbour when it has gone.</summary>
    private void ChooseAgain()
    {
        if (Shown is not { Offers: { Count: > 0 } offers })
        {
            m_offer = null;
            ShowAction();
            return;
        }
        int before = m_offer.OrNull() is { } last ? offers.TakeWhile(offer => offer != last).Count() : 0;
        StoreBundleDefinitionView chosen = offers.FirstOrDefault(offer => offer.Definition?.StoreBundleID == m_chosen.GetValueOrDefault(TabSelected)).OrNull() ?? offers[before < offers.Count ? before : 0];
        bool hasKeys = m_offer.OrNull() is { } card && card != chosen && QXSelectableController.Instance.OrNull()?.IsCurrentSelection(card.Button) == true;
        Choose(chosen);
        if (hasKeys)
        {
            // other shelves have moved the offer to another card
            QXSelectableController.Instance!.SelectThis(chosen.Button);
        }
    }

    private void Choose(StoreBundleDefinitionView offer)
    {
        if (m_offer.OrNull() is { } before)
        {
            before.IsChosen.Value = false;
        }
        m_offer = offer;
        offer.IsChosen.Value = true;
        m_chosen[TabSelected] = offer.Definition!.StoreBundleID;
        m_bought = offer.Definition.StoreBundleID == m_bought ? m_bought : 0;
        m_storefront.Show(offer);
        ShowAction();
        RoutineUtils.OnNextFrame(() => Shown.OrNull()?.Reveal(offer));
    }

    /// <summary>A click only shows the offer; keys and gamepad, which have shown it on their way, ask for it at once.</summary>
    private void Submit(StoreBundleDefinitionView offer)
    {
        bool isShown = m_offer == offer;
        Choose(offer);
        if (isShown && ControlMapping.LastInputType is not (InputType.Mouse or InputType.Touch))
        {
            Action_Buy();
        }
    }

    private void ShowAction()
    {
        (AppOffline.Value, IsPurchaseProcessing.Value) = (AppFlow.Offline, StoreManager.IsPurchasing);
        StoreBundleDefinitionView? offer = m_offer.OrNull();
        CanBuy.Value = offer is { IsOwned.Value: false } && !AppOffline && !IsPurchaseProcessing;
        bool isOwned = offer is { IsOwned.Value: true };
        HasBuyIcon.Value = offer is { Definition.IsIAP: false };
        BuyIcon.Value = isOwned ? Engine.Resources.Load<Sprite>("icon_check") : offer.OrNull()?.PriceIcon.Value;
        BuyLabel.Value = offer == null ? "" : isOwned ? StringTable.GetString("LABEL_STORE_OWNED") : StringTable.GetString("BUTTON_GET_FOR", offer.Price.Value);
    }

    /// <summary>Boxes have a page of their own; whatever else was bought is seen to arrive here.</summary>
    private void OnPurchased()
    {
        MarkAsStale();
        m_bought = m_offer.OrNull()?.Definition?.StoreBundleID ?? 0;
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.CardUpgradeConfirm);
        m_offer.OrNull()?.GetComponent<QXPop>()?.Pop();
        if (m_offer.OrNull()?.Definition?.ResourceChanges.Changes.GetValueOrDefault(Tarvo.Enums.Resources.SoftCurrencyA) > 0)
        {
            MovingParticleManager.Instance.OrNull()?.Spawn(MovingParticleManager.ParticleType.SoftCurrencyA, m_picture);
        }
    }
}
