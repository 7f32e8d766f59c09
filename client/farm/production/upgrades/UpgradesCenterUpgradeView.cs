/*
 * Formats an upgrade's total once in SetData and uses that text for both the label and the
 * tooltip. A press finds the academy screen above this element and opens the tooltip that its
 * elements share; the release closes it. SetData must run before the first press, which reads the
 * fields it fills.
 */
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

    LString? _valueFormat;
    RecipesUpgradeData? _upgradeData;

    public UpgradesCenterUpgradeView() : base(44) => Object.Add(new TouchArea());

    public void SetData((RecipesUpgradeData Upgrade, int Value) data)
    {
        _upgradeData = data.Upgrade;
        // A total of 2 units goes through PlusValue, a negative one stays a plain number.
        _valueFormat = UpgradeViewData.Format(data.Upgrade, data.Value, withPlus: true);
        // Calls the inherited overload for a sprite and a text, not this method again.
        SetData((data.Upgrade.icon.GetSprite(), _valueFormat));
    }

    void IPointerDown.OnPointerDown(PointerEvent e) =>
        Object.GetAbove<UpgradesCenterScreen>()?.Tooltip.Show(Rect, TooltipText[_upgradeData!.type]![_valueFormat!]);

    void IPointerUp.OnPointerUp(PointerEvent e) => Object.GetAbove<UpgradesCenterScreen>()?.Tooltip.Close();
}
