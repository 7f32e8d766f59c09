namespace Corvane;

// Analytics events about the town.
public sealed partial class AnalyticsEvent
{
    public static AnalyticsEvent CitySetSkin(CitySlotSkinData? skin, SceneId sceneId) => Create(DetailType.CitySetSkin)
        .AddData("source_id", skin?.itemId ?? ItemId.None)
        .AddData("source_extra", (int)sceneId);

    /// <summary>Creates the analytics event to send when the player previews a building skin that is a reward of the season pass.</summary>
    public static AnalyticsEvent SkinPreview(CitySlotSkinData skin, SceneId sceneId, ScreenType screen, LocationType? location) =>
        Create(DetailType.SkinPreview, location)
            .AddData("item_id", skin.itemId)
            .AddData("source_extra", sceneId)
            .AddData("source", screen);

    public static AnalyticsEvent BureauBuyChest(SurpriseDecorChest chest, CitySurpriseDecorSlotData? decor) => Create(DetailType.BureauBuyChest)
        .AddData("item_id", chest.itemId)
        .AddData("source_id", decor?.itemId ?? ItemId.None);
}
