using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>The looks that the player has for a building. A click puts one on.</summary>
public sealed class SkinScreen : UIScreen, IScreenSetup<SkinScreen.Data>
{
    readonly Popup _popup = new("", 820, 420);
    readonly Panel _looks = new() { With = [new Row { Gap = 26, Align = new(.5f) }], Rect = { Anchor = Anchor.Fill, Margins = new(40, 70, 40, 40) } };
    Data _data = null!;

    public SkinScreen()
    {
        _popup.Closing = Close;
        _popup.Content.Object.AddChild(_looks);
        Children = [_popup];
    }

    public sealed record Data(CitySlotBehaviour slot);

    public override ScreenType screenType => ScreenType.Skin;

    public Task Setup(Data data)
    {
        _data = data;
        _popup.Board.Localized(data.slot.GetName());
        _looks.Object.DestroyChildren();
        var groups = data.slot.slotData.skinGroups;
        for (int i = 0; i < groups.Length; i++)
        {
            AddLook(i, null, data.slot.GetUnskinnedView(i));
            foreach (var skin in groups[i].skins)
                if (data.slot.profileSlot.GetSkinData(i) == skin || Inventory.InstanceReadonly.Count(skin.itemId) > 0)
                    AddLook(i, skin, skin.view);
        }
        return Task.CompletedTask;
    }

    void AddLook(int group, CitySlotSkinData? skin, AssetReferenceGameObject view)
    {
        bool isWorn = _data.slot.profileSlot.GetSkinData(group) == skin;
        var picture = new EntityImage { Rect = { Anchor = Anchor.Fill, Margins = 16 } };
        picture.Set(view);
        _looks.Object.AddChild(new BlockButton(isWorn ? Tone.Leaf : Tone.Milk, radius: 26) { Rect = { Size = new(200, 220) }, Clicked = () => Wear(group, skin).Forget(), Children = [picture] });
    }

    async Task Wear(int group, CitySlotSkinData? skin)
    {
        using var busy = Lock();
        if (_data.slot.profileSlot.GetSkinData(group) != skin)
            await new PlayerCity.SetSlotSkin { sceneId = _data.slot.sceneId, groups = [new() { index = group, skin = skin }] };
        await _data.slot.UpdateFromProfile();
        Close();
    }
}
