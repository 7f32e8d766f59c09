namespace Corvane.Gui.Farm;

/// <summary>What one kind of upgrade has brought a factory. Held down, it says so in words.</summary>
public sealed class UpgradesCenterUpgradeView : SimpleItemView, IDataView<(RecipesUpgradeData Upgrade, int Value)>, IPointerDown, IPointerUp
{
    static readonly LkeyCollection<RecipesUpgradeType, LString> TooltipText = new()
    {
        { RecipesUpgradeType.Exp, "All factory goods earn you [0] more experience" },
        { RecipesUpgradeType.Money, "All factory goods earn you [0] more money" },
        { RecipesUpgradeType.Duration, "All factory goods take [0] less duration" },
        { RecipesUpgradeType.Slots, "Factory has [0] extra slot" },
        { RecipesUpgradeType.Storage, "Factory has [0] extra storage" },
    };

    LString? _valueFormat;
    RecipesUpgradeData? _upgradeData;

    public UpgradesCenterUpgradeView() : base(60) => Object.Add(new TouchArea());

    public void SetData((RecipesUpgradeData Upgrade, int Value) data)
    {
        _upgradeData = data.Upgrade;
        _valueFormat = UpgradeViewData.Format(data.Upgrade, data.Value, withPlus: true);
        SetData((data.Upgrade.icon.GetSprite(), _valueFormat));
    }

    void IPointerDown.OnPointerDown(PointerEvent e) =>
        Object.GetAbove<UpgradesCenterScreen>()?.Tooltip.Show(Rect, TooltipText[_upgradeData!.type]![_valueFormat!]);

    void IPointerUp.OnPointerUp(PointerEvent e) => Object.GetAbove<UpgradesCenterScreen>()?.Tooltip.Close();
}
