using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The same in a screen, as large as the rectangle on its object. Skins may have looks of their own for that.</summary>
public class SkinGroupUIView : SkinGroupView
{
    /// <summary>How a look of the world is turned here, in degrees: for skins that have none for screens.</summary>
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
        (picture.Rect.Anchor, picture.Rect.Margins) = (Anchor.Fill, 0);
        picture.SetView(new("look") { Children = [look] });
        return picture.Object;
    }

    /// <summary>What shows the look.</summary>
    protected virtual UIPrefabView CreatePicture() => new();
}
