using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>A block that depends on the player's wallet. It is updated at most once per frame, however often the wallet changes.</summary>
public abstract class WalletBlockRenderer : PromoBlockRenderer, ILateUpdate
{
    bool _isOutdated;

    /// <summary>The event that the block shows, or null before <see cref="Show"/>.</summary>
    protected PromoBehaviour? Promo { get; private set; }

    public void LateUpdate()
    {
        if (!_isOutdated || Profile.current == null)
            return;
        _isOutdated = false;
        UpdateView();
    }

    public abstract void UpdateView();

    protected override void Show(PromoView.Data data)
    {
        Promo = data.promo;
        UpdateView();
    }

    protected override void OnEnable() => OwnWhileEnabled(Inventory.Follow(() => _isOutdated = true));
}
