using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Spending;

/// <summary>The base class of the counters for coins and diamonds. A click opens the bank, and a mark shows that it has a new offer.</summary>
public abstract class BankCount : InventoryCountWidget
{
    /// <summary>The marks for new offers, of which at most one is visible. Offers with materials for enlarging the barn have a mark of their own.</summary>
    readonly UIComponent _newOffer = new Badge("!", radius: 15), _barnOffer = Icons.Image("farmBarn", 60);

    protected BankCount(string icon, float width, BankType bank) : base(icon, width)
    {
        Counter.Add(_newOffer.On(Anchor.TopRight, 8, 4), _barnOffer.On(Anchor.TopRight, 8, 4));
        _newOffer.Object.Active = _barnOffer.Object.Active = false;
        Bank = bank;
        FollowWhileEnabled(() => Promotions.Follow(UpdateOffers));
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<ViewedOffers.ViewedChanged>(_ => UpdateOffers()));
    }

    /// <summary>The bank that a click opens. With <see cref="BankType.None"/>, a click only explains the currency, and there are no marks.</summary>
    /// <remarks>Set this before the counter is enabled, which updates the marks.</remarks>
    public BankType Bank
    {
        get;
        set
        {
            field = value;
            Counter.HasPlus = value != BankType.None;
            Counter.Clicked = value == BankType.None ? Explain : () => ScreenController.Screen<BankScreen>().Show(value).Forget();
        }
    }

    /// <summary>Whether the bank has an offer that the player hasn't seen yet.</summary>
    public bool HasNewOffer => _newOffer.Object.Active || HasBarnOffer;

    /// <summary>Whether the bank has an unseen offer with materials for enlarging the barn. Such offers count only after the barn was full.</summary>
    public bool HasBarnOffer => _barnOffer.Object.Active;

    void UpdateOffers()
    {
        // During a restart, the profile can be gone before the counter.
        bool hasNew = Bank != BankType.None && Profile.current != null && ViewedOffers.HasNew(Bank);
        bool hasNewForBarn = hasNew && ViewedOffers.HasNewForBarn(Bank);
        _newOffer.Object.Active = hasNew && !hasNewForBarn;
        _barnOffer.Object.Active = hasNewForBarn;
    }
}
