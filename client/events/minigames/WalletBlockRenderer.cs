using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>A block that tells what the player has or can pay. However often that changes in a frame, it is filled anew once.</summary>
public abstract class WalletBlockRenderer : PromoBlockRenderer, ILateUpdate
{
    bool _isOutdated;

    public void LateUpdate()
    {
        if (!_isOutdated || Profile.current == null)
            return;
        _isOutdated = false;
        UpdateView();
    }

    /// <summary>Shows all of it as it is now.</summary>
    public abstract void UpdateView();

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(Inventory.Follow(Invalidate));
    }

    void Invalidate() => _isOutdated = true;
}
