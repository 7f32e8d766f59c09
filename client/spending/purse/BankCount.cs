using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Spending;

/// <summary>The base class of the counters for coins and diamonds. A click opens the bank, and a mark shows that it has a new offer.</summary>
public abstract class BankCount : InventoryCountWidget
{
    readonly UIComponent _newOffer = new Badge("!", radius: 15), _barnOffer = Icons.Image("farmBarn", 60);

    protected BankCount(string icon, float width, BankType bank) : base(icon, width)
    {
        foreach (var sign in (UIComponent[])[_newOffer, _barnOffer])
        {
            sign.Object.Active = false;
            Counter.Object.AddChild(sign.On(Anchor.TopRight, 8, 4));
        }
        Bank = bank;
    }

    /// <summary>The bank that a click opens. With <see cref="BankType.None"/>, a click only explains the currency.</summary>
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

    /// <summary>Whether the bank has an unseen offer with materials for enlarging the barn.</summary>
    public bool HasBarnOffer => _barnOffer.Object.Active;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Bank == BankType.None)
            return;
        OwnWhileEnabled(Promotions.Follow(UpdateOffers));
        OwnWhileEnabled(EventManager.Instance.AddHandler<ViewedOffers.ViewedChanged>(_ => UpdateOffers()));
    }

    void UpdateOffers()
    {
        bool hasNew = Profile.current != null && ViewedOffers.HasNew(Bank), isForBarn = hasNew && ViewedOffers.HasNewForBarn(Bank);
        (_newOffer.Object.Active, _barnOffer.Object.Active) = (hasNew && !isForBarn, isForBarn);
    }
}
