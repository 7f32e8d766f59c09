namespace Corvane.Gui.Farm;

/// <summary>Shows the total effect of one kind of upgrade. While the player presses the element, a tooltip explains it.</summary>
public sealed class UpgradesCenterUpgradeView : SimpleItemView, IDataView<(RecipesUpgradeData Upgrade, int Value)>, IPointerDown, IPointerUp
{
    static readonly LkeyCollection<RecipesUpgradeType, LString> TooltipText = new()
    {
        { RecipesUpgradeType.Exp, "Orders bring [0] experience for its goods" },
        { RecipesUpgradeType.Money, "Orders bring [0] coins for its goods" },
        { RecipesUpgradeType.Duration, "Time for everything from this factory: [0]" },
        { RecipesUpgradeType.Slots, "Places in the queue: [0]" },
        { RecipesUpgradeType.Storage, "Places on the shelf: [0]" },
    };

    LString? _explanation;

    public UpgradesCenterUpgradeView() : base(44) => Object.Add(new TouchArea());

    public void SetData((RecipesUpgradeData Upgrade, int Value) data)
    {
        var value = UpgradeViewData.Format(data.Upgrade, data.Value, withPlus: true);
        _explanation = TooltipText[data.Upgrade.type]![value];
        SetData((data.Upgrade.icon.GetSprite(), value));
    }

    void IPointerDown.OnPointerDown(PointerEvent e) => Object.GetAbove<UpgradesCenterScreen>()?.Tooltip.Show(Rect, _explanation!);

    void IPointerUp.OnPointerUp(PointerEvent e) => Object.GetAbove<UpgradesCenterScreen>()?.Tooltip.Close();
}
