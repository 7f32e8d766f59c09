namespace Corvane;

// The city.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent CitySetSkin(CitySlotSkinData? skin, SceneId sceneId) => Create(DetailType.CitySetSkin)
        .AddData("source_id", skin?.itemId ?? ItemId.None)
        .AddData("source_extra", (int)sceneId);

    public static AnalyticsEvent BureauBuyChest(SurpriseDecorChest chest, CitySurpriseDecorSlotData? decor) => Create(DetailType.BureauBuyChest)
        .AddData("item_id", chest.itemId)
        .AddData("source_id", decor?.itemId ?? ItemId.None);
}
