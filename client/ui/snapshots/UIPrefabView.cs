namespace Corvane.Gui;

/// <summary>Shows something of the world inside a screen.</summary>
public sealed class UIPrefabView : UIComponent
{
    readonly Image _picture = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 }, Object = { Active = false } };

    public UIPrefabView() => Children = [_picture];

    /// <param name="reference">Its template.</param>
    /// <param name="autoSize">It fills the room that it has.</param>
    public void Set(AssetReferenceGameObject reference, bool autoSize)
    {
        _picture.Sprite = App.Assets.Find<Sprite>(reference.guid);
        _picture.Object.Active = _picture.Sprite != null;
        if (!autoSize)
            _picture.UseNativeSize();
    }

    public void Clear() => _picture.Object.Active = false;
}
