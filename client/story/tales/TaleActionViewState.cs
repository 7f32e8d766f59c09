namespace Corvane.Gui.Story;

/// <summary>The card of an action in a tale. Shows the character who asks for it, a description, the cost, the reward and a button that completes it.</summary>
/// <remarks>
/// Each subclass is a kind of card with more buttons: <see cref="DefaultActionViewState"/> and <see cref="TimepressActionViewState"/>. A
/// <see cref="TaleActionView"/> contains cards of all kinds, and shows the one that fits its action.
/// </remarks>
public abstract class TaleActionViewState : UIComponent
{
    public const float Width = 1044;

    readonly QuestGiverView _person = new(60);

    /// <summary>The action's icon if it isn't a character. It takes the place of the portrait.</summary>
    readonly Image _iconImage = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(132) } };

    readonly Label _descriptionText = new() { Font = Fonts.Title, Color = Palette.Cocoa, MinFontSize = 24, LineSpacing = 1.05f };
    readonly Panel _reward = new();
    readonly List<BlockButton> _buttons = [];

    protected TaleActionViewState(TaleScreen screen, Tone tone)
    {
        Screen = screen;
        Background = new ShapeImage { Shape = new BlockShape(tone, 30, 8), TakesPointers = false };
        completeButton = new BlockButton(Tone.Leaf) { IgnoresDoubleClicks = true, Clicked = () => OnClickComplete().Forget() }
            .Localized(TaleActionView.Complete);
        With = [Background];
        _person.Add(_iconImage.On(Anchor.Center, -2, 4));
        this.Add(_person, _descriptionText, costList, _reward);
        AddButton(completeButton);
    }

    public abstract TaleActionView.StateType Type { get; }

    public BlockButton completeButton { get; }

    /// <summary>The position from which the reward flies to the tale's progress when the action is completed.</summary>
    public UIRect Reward => _reward.Rect;

    protected ShapeImage Background { get; }

    protected SimpleList costList { get; } = new() { prefab = () => new TaleCostView(), With = [new Row { Gap = 14, Align = new(0, .5f) }] };

    protected TaleScreen Screen { get; }

    protected TaleActionData Data { get; private set; } = null!;

    /// <summary>The progress of the action, or null if the tale has ended.</summary>
    protected TaleActionProgress? Progress => Tales.InstanceReadonly.GetProgress(Data);

    /// <summary>Shows an action, or its new state.</summary>
    public virtual void SetData(TaleActionData data)
    {
        Data = data;
        Arrange(Screen.CardLayout);
        _person.Show(data.icon, _iconImage);
        _descriptionText.Localized(data.description);
        _reward.Object.DestroyChildren();
        _reward.Add(new Amount(data.Reward.GetIcon(), "", 36).Localized(GlobalKeys.PlusValue[data.Reward.amount]).In(Anchor.Center));
        SetCost();
    }

    /// <summary>Shows the cost, and how much of it the player has. Overrides also show the button that the player can use now.</summary>
    protected virtual void SetCost() => costList.SetData(Progress?.Cost);

    /// <summary>Adds a button at the right of the card. All buttons have the same position, so <see cref="ShowButton"/> shows only one of them.</summary>
    protected void AddButton(BlockButton button)
    {
        _buttons.Add(button);
        this.Add(button);
    }

    protected void ShowButton(BlockButton? shown) => _buttons.ForEach(button => button.Object.Active = button == shown);

    /// <summary>Places the parts of the card, whose size depends on the number of cards. Overrides also place the parts that they have added.</summary>
    protected virtual void Arrange(TaleCardLayout layout)
    {
        Rect.Size = new(Width, layout.Height);
        _person.Around(layout.Person.X, layout.Person.Y);
        _person.Object.Scale = new(layout.PersonScale);
        Place(_descriptionText, layout.Words);
        _descriptionText.FontSize = layout.FontSize;
        _descriptionText.Wraps = !layout.HasOneLine;
        _descriptionText.Align = new(layout.HasOneLine ? .5f : 0, .5f);
        Place(costList, layout.Cost);
        costList.Object.Scale = new(layout.CostAndRewardScale);
        _reward.Around(layout.Reward.X, layout.Reward.Y);
        _reward.Object.Scale = new(layout.CostAndRewardScale);
        foreach (var button in _buttons)
        {
            Place(button, layout.Button);
            button.FontSize = layout.ButtonFontSize;
        }
    }

    static void Place(UIComponent part, RectF area) => part.At(area.X, area.Y, area.Width, area.Height);

    Task OnClickComplete() => Screen.CompleteAction(Data, buyItems: false);
}
