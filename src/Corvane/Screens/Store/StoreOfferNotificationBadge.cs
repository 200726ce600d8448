using Corvane.Ui.Feedback;

namespace Corvane.Screens.Store;

/// <summary>Tells that an offer has come with an event since the player was in the store.</summary>
public sealed class StoreOfferNotificationBadge : NotificationBadge
{
    private readonly StoreBundleDefinitionView m_storeBundleDefView = null!;

    protected override int? Payload => (int)(m_storeBundleDefView.EventEnrolment?.Event ?? 0);

    protected override void OnEnable()
    {
        m_storeBundleDefView.OnStoreBundleSetupComplete += Refresh;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        m_storeBundleDefView.OnStoreBundleSetupComplete -= Refresh;
    }
}
