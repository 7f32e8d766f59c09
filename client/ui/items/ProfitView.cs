namespace Corvane.Gui;

/// <summary>What the town gains: "+12" people.</summary>
public sealed class ProfitView(float size = 46) : SimpleItemView(size), IDataView<ProfitInfo>
{
    public void SetData(ProfitInfo data) => SetData((data.type.GetIconSprite(), GlobalKeys.PlusValue[data.value]));
}
