using Corvane.Gui.Events;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>Shows a main reward of the digging event, buried in the earth. With the button below it, the player pays keys and gets the reward.</summary>
public sealed class BuriedFindView : UIComponent, IDataView<EventMainRewardView.Data>
{
    public const float Width = 384;

    const float Depth = 480;

    static readonly Lkey LiftOut = new("UI.MainRewardScreen.LiftOut", "Lift it out");

    readonly Panel _find = new();
    readonly Label _name = Lettering.Outlined("", 36);
    readonly UIComponent _received = Badge.Check(38);
    EventMainRewardView.Data _data = null!;
    readonly NestedLock _buying = new();

    public BuriedFindView()
    {
        BuyButton.Clicked = () => Buy().Forget();
        _name.MinFontSize = 24;
        Rect.Size = new(Width, 690);
        this.Add(
            _find.At(0, 0, Width, Depth),
            _name.Around(Width / 2, 514, Width, 56),
            BuyButton.Around(Width / 2, 606, 376, 112),
            _received.Around(Width / 2, 600));
    }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Leaf) { FontSize = 40, IgnoresDoubleClicks = true }.Localized(LiftOut);

    IEventWithMainRewardProgress Prizes => _data.behavior.MainRewardProgress!;

    public void SetData(EventMainRewardView.Data data)
    {
        _data = data;
        if (!Prizes.TryGetRewardByIndex(data.index, out var prize))
            return;
        bool isAvailable = Prizes.IsAvailableReward(data.index);
        BuyButton.Object.Active = isAvailable;
        _received.Object.Active = !isAvailable;
        BuyButton.Tone = Prizes.CanGetMainReward ? Tone.Leaf : Tone.Milk;
        BuyButton.Icon = Prizes.MainRewardCost.GetIcon();
        BuyButton.Price = $"{Prizes.MainRewardCost.amount}";
        BuyButton.IsTooExpensive = !Inventory.InstanceReadonly.Enough(Prizes.MainRewardCost);
        _name.Localized(prize!.reward.GetName());
        ShowReward(prize.reward, isAvailable).Forget();
    }

    async Task ShowReward(ItemStack reward, bool isAvailable)
    {
        string? name = reward.stackType == StackType.FarmDecor ? reward.decorData.view.guid : null;
        var model = name == null ? null : await App.Assets.BuildAsync(name);
        if (IsDestroyed)
        {
            model?.Destroy();
            return;
        }
        _find.Object.DestroyChildren();
        if (!isAvailable && name != null)
        {
            model!.Destroy();
            _find.Add(new ShapeImage { Shape = new HollowShape(name), TakesPointers = false }.Around(Width / 2, 290, 360, 264));
            return;
        }
        _find.Add(new ShapeImage { Shape = new WellShape(Color.Hex(0x5E3A20), Color.Hex(0x452812), 36, 10) }.At(0, 40, Width, Depth - 40));
        if (model != null)
            _find.Add(FrontView.Buried(model, new(320, 320)).Around(Width / 2, 296));
        else
        {
            var picture = new Image { KeepsAspect = true, TakesPointers = false };
            picture.Show(reward.GetIconSprite());
            _find.Add(picture.Around(Width / 2, 296, 280, 280));
        }
        foreach (float x in (float[])[-70, 70])
            _find.Add(new ShapeImage { Shape = new RopeShape() }.At(Width / 2 + x - 7, 26, 14, 150));
        _find.Add(new ShapeImage { Shape = new BlockShape(Palette.Wood, 16, 10) }.At(-26, 0, Width + 52, 44));
    }

    async Task Buy()
    {
        if (_buying.Locked)
            return;
        if (!Prizes.CanGetMainReward)
        {
            SoundConfig.C.notPossible.PlayOnceInUI();
            BuyButton.Refuse();
            return;
        }
        using var busy = _buying.Lock();
        var response = await new Promotions.EventGetMainReward { eventData = _data.behavior.EventData, rewardIndex = _data.index };
        SoundConfig.C.goldDiggerMainReward.PlayOnceInUI();
        await _data.behavior.HandOver([.. response.rewards ?? []]).WaitForClose();
        _data.screen.Close();
    }
}
