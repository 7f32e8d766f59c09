namespace Corvane.Gui;

// Shows the picture of a stack: usually the sprite of its icon, otherwise a model of the game world.
public partial class ItemStackView
{
    readonly NewestLoad _faces = new();

    /// <summary>The child of the icon that shows models, called "pr-v" for "prefab view". Null until the first model.</summary>
    UIPrefabView? _prefabView;

    /// <summary>Shows a model instead of the icon's sprite. An empty reference only hides the sprite, so an earlier model stays visible.</summary>
    public virtual void SetPrefabView(AssetReferenceGameObject? reference)
    {
        icon.Enabled = false;
        if (reference.IsNull())
            return;
        _prefabView ??= icon.Object.AddChild(new UIPrefabView { Object = { Name = "pr-v" } }.In(Anchor.Fill));
        _prefabView.Set(reference!);
    }

    void ShowPicture(ItemStack stack)
    {
        // The face of an avatar may still be loading for the previous stack.
        _faces.Cancel();
        if (stack.stackType == StackType.AvatarItem)
        {
            ShowSprite(null);
            _faces.Show(this, App.Assets.LoadAsync<Sprite>(stack.avatar.GetAvatar().guid), ShowSprite).Forget();
            return;
        }
        var sprite = stack.GetIconSprite();
        if (sprite == null && GetModel(stack) is { } model)
            SetPrefabView(model);
        else
            ShowSprite(sprite);
    }

    void ShowSprite(Sprite? sprite)
    {
        _prefabView?.Clear();
        icon.Show(sprite);
    }

    static AssetReferenceGameObject? GetModel(ItemStack stack) => stack.stackType switch
    {
        StackType.SurpriseDecorSlot => stack.surpriseDecor.uiView,
        StackType.CitySlotSkin => stack.citySlotSkin.view,
        StackType.FarmDecor => stack.decorData.view,
        _ => null,
    };
}
