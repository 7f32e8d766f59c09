namespace Corvane.Gui;

/// <summary>Shows by how much the population or prosperity of the town grows, such as "+12".</summary>
public sealed class ProfitView(float size = 46) : SimpleItemView(size), IDataView<ProfitInfo>
{
    public void SetData(ProfitInfo data) => SetData((data.type.GetIconSprite(), GlobalKeys.PlusValue[data.value]));
}
