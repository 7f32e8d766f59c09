using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The same in a screen: skins have looks of their own for that.</summary>
public class SkinGroupUIView : SkinGroupView
{
    protected override AssetReferenceGameObject GetViewRef() => Slot.profileSlot.GetSkinData(skinGroupIndex)?.uiView ?? SkinGroup!.defaultUIView;
}
