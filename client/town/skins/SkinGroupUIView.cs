using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>Shows a part of a building on a screen, with its current skin. The model fills the rectangle of this object.</summary>
public class SkinGroupUIView : SkinGroupView
{
    /// <summary>The rotation of the model in degrees. Not applied to models that were made for screens.</summary>
    public Vector3 worldAngles { get; init; }

    protected override AssetReferenceGameObject GetViewRef() =>
        (Slot.profileSlot.GetSkinData(GroupIndex) is { } skin ? skin.uiView : SkinGroup!.defaultUIView) is var look && look.IsNull() ? base.GetViewRef() : look;

    protected sealed override async Task<SceneObject?> Build(string name)
    {
        if (await base.Build(name) is not { } look)
            return null;
        if (SkinGroup is not { } group || group.defaultUIView.guid != name && group.skins.All(skin => skin.uiView.guid != name))
            look.Angles = worldAngles;
        var picture = CreatePicture();
        picture.Rect.Anchor = Anchor.Fill;
        picture.Rect.Margins = 0;
        picture.SetView(new("look") { Children = [look] });
        return picture.Object;
    }

    protected virtual UIPrefabView CreatePicture() => new();
}
