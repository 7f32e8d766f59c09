using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>Shows a part of a building on a screen, with its current skin. The model fills the rectangle of this object.</summary>
public class SkinGroupUIView : SkinGroupView
{
    /// <summary>The rotation of models from the town, in degrees. Models that were made for screens aren't rotated.</summary>
    public Vector3 worldAngles { get; init; }

    protected override AssetReferenceGameObject GetViewRef()
    {
        var skin = Slot.profileSlot.GetSkinData(GroupIndex);
        var look = skin == null ? SkinGroup!.defaultUIView : skin.uiView;
        // Without a model for screens, the one from the town is shown.
        return look.IsNull() ? base.GetViewRef() : look;
    }

    protected sealed override async Task<SceneObject?> Build(string name)
    {
        if (await base.Build(name) is not { } look)
            return null;
        // The guid of a reference is the name of its model.
        bool isMadeForScreens = SkinGroup is { } group && (group.defaultUIView.guid == name || group.skins.Any(skin => skin.uiView.guid == name));
        if (!isMadeForScreens)
            look.Angles = worldAngles;
        var picture = CreatePicture().In(Anchor.Fill);
        picture.SetView(new("look") { Children = [look] });
        return picture.Object;
    }

    /// <summary>Creates the component that shows the model. Derived classes can return another one, for example one that also draws water.</summary>
    protected virtual UIPrefabView CreatePicture() => new();
}
