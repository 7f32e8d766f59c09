using Corvane.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Shell;

/// <summary>Counts one thing of the wallet. The number runs to the new amount; what still flies here isn't in it.</summary>
public abstract class InventoryCountWidget : CounterWidget<Inventory>
{
    readonly CanvasGroup _group = new();
    readonly UIComponent _newOffer = new Badge("!", radius: 15), _barnOffer = Icons.Image("farmBarn", 60);
    MessageTooltip? _tooltip;
    Tween? _roll;
    int? _shown;

    protected InventoryCountWidget(string icon, float width)
    {
        Counter = new Counter(icon, width) { Clicked = Explain };
        Counter.Object.Add(_group);
        foreach (var sign in (UIComponent[])[_newOffer, _barnOffer])
        {
            (sign.Rect.Anchor, sign.Rect.Position, sign.Object.Active) = (Anchor.TopRight with { Pivot = new(.5f) }, new(-8, -4), false);
            Counter.Object.AddChild(sign);
        }
        Rect.Size = Counter.Rect.Size;
        Children = [Counter];
    }

    /// <summary>Where the player can get more. Without it a click only explains what it is.</summary>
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

    /// <summary>The bank has an offer that the player hasn't seen.</summary>
    public bool HasNewOffer => _newOffer.Object.Active || HasBarnOffer;

    /// <summary>It would enlarge the barn, which is full.</summary>
    public bool HasBarnOffer => _barnOffer.Object.Active;

    /// <summary>Another screen shows the same, and this one is out of sight meanwhile.</summary>
    public bool IsReplaced { set => _group.Alpha = value ? 0 : 1; }

    protected Counter Counter { get; }

    protected sealed override Image Picture => Counter.Picture;

    /// <summary>What it counts. The amount doesn't matter.</summary>
    protected abstract ItemStack TargetStack { get; }

    protected abstract int Amount { get; }

    public override bool IsTarget(ItemStack stack) => TargetStack.EqualsType(stack);

    /// <summary>What it is good for.</summary>
    void Explain()
    {
        _tooltip ??= Object.GetAbove<UIScreen>()!.Object.AddChild(new MessageTooltip { position = TooltipPosition.Bottom });
        _tooltip.Show(Rect, TargetStack.GetSeasonPassDescription());
    }

    /// <summary>While it wasn't seen, nobody followed it: it begins with what there is.</summary>
    protected override void OnEnable()
    {
        _shown = null;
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

    protected override void UpdateData()
    {
        int amount = Amount;
        if (_shown == amount)
            return;
        _roll?.Kill();
        _roll = Counter.Roll(amount, _shown == null ? 0 : .6f);
        _shown = amount;
    }
}
