using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>Shows a main reward of the digging event, buried in the earth. With the button below it, the player pays keys and gets the reward.</summary>
public sealed class BuriedFindView : UIComponent, IDataView<EventMainRewardView.Data>
{
    public const float Width = 384, Height = 690;

    /// <summary>The height of the beam that lies across the pit at the surface, in UI units. Two ropes hang from it.</summary>
    public const float Beam = 44;

    /// <summary>The bottom of the pit, and the vertical centre of the reward in it, in UI units from the top.</summary>
    const float Depth = 480, RewardMiddle = 296;

    static readonly Lkey LiftOut = new("UI.MainRewardScreen.LiftOut", "Lift it out");

    /// <summary>The pit with the reward. If the player already has the reward, only its hollow is left.</summary>
    readonly Panel _pit = new();

    readonly Label _name = Lettering.Outlined("", 36).Shrinking(24);
    readonly UIComponent _received = Badge.Check(38);
    readonly NestedLock _buying = new();
    EventMainRewardView.Data _data = null!;

    public BuriedFindView()
    {
        BuyButton.Clicked = () => Buy().Forget();
        Rect.Size = new(Width, Height);
        var buttonOrCheck = new Panel { Children = [BuyButton.Sized(376, 112), _received.On(Anchor.Center, y: 6)] };
        Children = [new Column { Gap = 7, Children = [_pit.Sized(Width, Depth), _name.Sized(Width, 56), buttonOrCheck.Sized(Width, 112)] }.In(Anchor.Fill)];
    }

    public BlockButton BuyButton { get; } = new BlockButton(Tone.Leaf) { FontSize = 40, IgnoresDoubleClicks = true }.Localized(LiftOut);

    IEventWithMainRewardProgress Prizes => _data.behavior.MainRewardProgress!;

    public void SetData(EventMainRewardView.Data data)
    {
        _data = data;
        // The list of the screen has a view for each reward, so this one always exists.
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

    /// <summary>Shows the reward in its pit, or the hollow that it has left if the player already has it.</summary>
    async Task ShowReward(ItemStack reward, bool isAvailable)
    {
        if (reward.stackType != StackType.FarmDecor)
        {
            // Only decorations have a model.
            HangInPit(Icons.Image(reward.GetIconSprite(), 280));
            return;
        }
        var model = await App.Assets.BuildAsync(reward.decorData.view.guid);
        if (isAvailable && !IsDestroyed)
        {
            HangInPit(FrontView.Buried(model, new(320, 320)));
            return;
        }
        model.Destroy();
        if (!IsDestroyed)
            // The hollow has the outline of the model, so the model had to be loaded.
            _pit.Refill(new HollowShape(reward.decorData.view.guid).Drawn().Around(Width / 2, 290, 360, 264));
    }

    void HangInPit(UIComponent reward) => _pit.Refill(
        new ShapeImage { Shape = new WellShape(Color.Hex(0x5E3A20), Color.Hex(0x452812), 36, 10) }.At(0, Beam - 4, Width, Depth - Beam + 4),
        reward.Around(Width / 2, RewardMiddle),
        Rope(-70),
        Rope(70),
        new ShapeImage { Shape = new BlockShape(Palette.Wood, 16, 10) }.At(-26, 0, Width + 52, Beam));

    static ShapeImage Rope(float besideMiddle) => new ShapeImage { Shape = new RopeShape() }.Around(Width / 2 + besideMiddle, 101, 14, 150);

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
