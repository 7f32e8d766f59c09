using Corvane.Gui.Events;

namespace Corvane.Gui.Games;

/// <summary>Shows a main reward of the digging event, buried in the earth. With the button below it, the player pays keys and gets the reward.</summary>
public sealed class BuriedFindView : UIComponent, IDataView<EventMainRewardView.Data>
{
    public const float Width = 384, Height = 690;

    /// <summary>The height of the beam that lies across the pit at the surface, in UI units. Two ropes hang from it.</summary>
    public const float Beam = 44;

    /// <summary>The height of the pit, including the beam.</summary>
    const float Depth = 480;

    static readonly Lkey LiftOut = new("UI.MainRewardScreen.LiftOut", "Lift it out");

    readonly Panel _pit = new();
    readonly Label _name = Lettering.Outlined("", 36).Shrinking(24);

    /// <summary>The check mark that replaces the button when the player has the reward.</summary>
    readonly UIComponent _received = Badge.Check(38);

    readonly NestedLock _buying = new();
    readonly NewestLoad _loading = new();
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
        var reward = Prizes.MainRewards.ElementAt(data.index).reward;
        bool isReceived = !Prizes.IsAvailableReward(data.index);
        _name.Localized(reward.GetName());
        _received.Object.Active = isReceived;
        BuyButton.Object.Active = !isReceived;
        BuyButton.Tone = Prizes.CanGetMainReward ? Tone.Leaf : Tone.Milk;
        BuyButton.Icon = Prizes.MainRewardCost.GetIcon();
        BuyButton.Price = $"{Prizes.MainRewardCost.amount}";
        BuyButton.IsTooExpensive = !Inventory.InstanceReadonly.Enough(Prizes.MainRewardCost);
        ShowReward(reward, isReceived);
    }

    /// <summary>Shows the reward in the pit: the model of a decoration, or the hollow that it has left. Other rewards only have an icon.</summary>
    void ShowReward(ItemStack reward, bool isReceived)
    {
        // The previous reward may still be loading.
        _loading.Cancel();
        if (reward.stackType != StackType.FarmDecor)
            Hang(Icons.Image(reward.GetIconSprite(), 280));
        else if (isReceived)
            ShowHollow(reward.decorData.view.guid).Forget();
        else
            ShowModel(reward.decorData.view.guid).Forget();
    }

    Task ShowModel(string name) => _loading.Show(this, App.Assets.BuildAsync(name),
        show: model => Hang(new BuriedView(model, new(320))),
        discard: model => model.Destroy());

    /// <summary>Shows the hollow that a decoration has left in the earth. It has the outline of the model, so the model must be loaded.</summary>
    Task ShowHollow(string name) => _loading.Show(this, App.Assets.LoadAsync<Model>(name),
        show: _ => _pit.Refill(new HollowShape(name).Drawn().Around(Width / 2, 290, 360, 264)));

    /// <summary>Hangs a reward from the beam, in the middle of the pit.</summary>
    void Hang(UIComponent reward) => _pit.Refill(
        new ShapeImage { Shape = new WellShape(Color.Hex(0x5E3A20), Color.Hex(0x452812), 36, 10) }.At(0, Beam - 4, Width, Depth - Beam + 4),
        reward.Around(Width / 2, 296),
        CreateRope(Width / 2 - 70),
        CreateRope(Width / 2 + 70),
        new ShapeImage { Shape = new BlockShape(Palette.Wood, 16, 10) }.At(-26, 0, Width + 52, Beam));

    /// <summary>Creates a rope from the beam, which covers its upper end, down to the reward.</summary>
    static ShapeImage CreateRope(float middle) => new ShapeImage { Shape = new RopeShape() }.Around(middle, 101, 14, 150);

    /// <summary>Buys the reward, shows it to the player, and closes the screen.</summary>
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
