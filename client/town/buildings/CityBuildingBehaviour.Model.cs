namespace Corvane.Town;

// The model of the building, which depends on its level and skin. During an upgrade, the construction site replaces it or surrounds it.
public partial class CityBuildingBehaviour
{
    /// <summary>The level that the model shows, or 0 for the empty lot. The next one is already visible when its construction time is up.</summary>
    int VisibleLevel => CanFinishBuild ? clientLevel + 1 : clientLevel;

    /// <summary>Whether the building is mirrored. Always false for an empty lot.</summary>
    public override bool IsFlip => base.IsFlip && VisibleLevel > 0;

    /// <summary>The state of the paving, which is the level of the building.</summary>
    public override int AreaStateIndex => clientLevel;

    /// <summary>Returns the model for a level by its index in the settings: 0 is level 1. A level without its own model has that of the level below.</summary>
    public AssetReferenceGameObject GetViewForLevel(int levelIndex) =>
        slotData.availableLevels.Take(levelIndex + 1).LastOrDefault(level => !level.levelView.IsNull())?.levelView ?? slotData.mainView;

    public override AssetReferenceGameObject GetDefaultView() => GetViewForLevel(Math.Max(clientLevel - 1, 0));

    public override AssetReferenceGameObject? GetView()
    {
        if (!CanShow || VisibleLevel < 1)
            return base.GetView();
        // Until the first upgrade is finished, the new building has no skin.
        return isBuilt && WornSkin is { } skin ? skin.view : GetViewForLevel(VisibleLevel - 1);
    }

    protected override void OnReplaceView()
    {
        base.OnReplaceView();
        // If there is no model for the empty lot, the future building is shown in grey.
        bool isPreview = District.Unlocked && !isBuilt && slotData.emptyView.IsNull();
        View!.mainColor = isPreview ? new Color(.6f, .6f, .6f) : Color.White;
    }
}
