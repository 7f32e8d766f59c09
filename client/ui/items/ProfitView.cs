namespace Corvane.Gui;

/// <summary>Shows how much population or prosperity a building gives, such as "+12".</summary>
public sealed class ProfitView(float size = 46) : SimpleItemView(size), IDataView<ProfitInfo>
{
    public void SetData(ProfitInfo data) => SetData((data.type.GetIconSprite(), GlobalKeys.PlusValue[data.value]));
}
