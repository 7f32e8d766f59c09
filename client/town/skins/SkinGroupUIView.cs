using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>Shows a part of a building on a screen, with its current skin. The model fills the rectangle of this object.</summary>
public class SkinGroupUIView : SkinGroupView
{
    /// <summary>The rotation of models from the town, in degrees. Models that were made for screens aren't rotated.</summary>
    public Vector3 worldAngles { get; init; }

    /// <summary>The model that was made for screens. Empty if the current skin has none, so that the model from the town is shown.</summary>
    AssetReferenceGameObject ScreenModel => Slot.profileSlot.GetSkinData(GroupIndex) is { } skin ? skin.uiView : SkinGroup!.defaultUIView;

    protected override AssetReferenceGameObject GetViewRef() => ScreenModel.IsNull() ? base.GetViewRef() : ScreenModel;

    protected sealed override async Task<SceneObject?> Build(string name)
    {
        // The skin can change while the model is loading.
        bool isFromTown = ScreenModel.IsNull();
        var model = await base.Build(name);
        if (model == null)
            return null;
        if (isFromTown)
            model.Angles = worldAngles;
        var picture = CreatePicture().In(Anchor.Fill);
        // The picture sets the rotation of its object, so the rotated model needs a parent.
        picture.SetView(new("look") { Children = [model] });
        return picture.Object;
    }

    /// <summary>Creates the component that shows the model. Derived classes can return another one, for example one that also draws water.</summary>
    protected virtual UIPrefabView CreatePicture() => new();
}
