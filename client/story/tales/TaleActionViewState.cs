namespace Corvane.Gui.Story;

/// <summary>The base class for the views of an action's card. Shows a character, the description, the cost and the reward.</summary>
/// <remarks>There are two kinds of cards, with buttons of their own: <see cref="DefaultActionViewState"/> and <see cref="TimepressActionViewState"/>.</remarks>
public abstract class TaleActionViewState : UIComponent
{
    public const float Width = 1044;

    readonly List<BlockButton> _buttons = [];
    readonly QuestGiverView _person = new(60);
    readonly Image _iconImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _descriptionText = Lettering.Plain("", 32).Shrinking(24);
    readonly Panel _reward = new();

    protected TaleActionViewState(TaleScreen screen, Tone tone)
    {
        Screen = screen;
        Background = new ShapeImage { Shape = new BlockShape(tone, 30, 8), TakesPointers = false };
        costList = new() { prefab = () => new TaleCostView(), With = [new Row { Gap = 14, Align = new(0, .5f) }] };
        _descriptionText.LineSpacing = 1.05f;
        completeButton = new BlockButton(Tone.Leaf)
        {
            FontSize = 38,
            IgnoresDoubleClicks = true,
            Clicked = () => OnClickComplete().Forget()
        }.Localized(TaleActionView.Complete);
        With = [Background];
        this.Add(_person, _iconImage, _descriptionText, costList, _reward);
        AddButton(completeButton);
    }

    public abstract TaleActionView.StateType Type { get; }

    public BlockButton completeButton { get; }

    public UIRect Reward => _reward.Rect;

    protected ShapeImage Background { get; }

    protected SimpleList costList { get; }

    protected TaleActionData Data { get; private set; } = null!;

    /// <summary>The progress of the action, or null if the tale has ended.</summary>
    protected TaleActionProgress? Progress => Tales.InstanceReadonly.GetProgress(Data);

    protected TaleScreen Screen { get; }

    public virtual void SetData(TaleActionData data)
    {
        Data = data;
        Arrange(Screen.CardLayout);
        _person.Show(data.icon, _iconImage);
        _descriptionText.Localized(data.description);
        _reward.Object.DestroyChildren();
        _reward.Add(new Amount(data.Reward.GetIcon(), "", 36).Localized(GlobalKeys.PlusValue[data.Reward.amount]).Around(0, 0));
        SetCost();
    }

    protected virtual void SetCost() => costList.SetData(Progress?.Cost);

    /// <summary>Adds a button at the right of the card. All buttons have the same position, so only one of them should be visible.</summary>
    protected void AddButton(BlockButton button)
    {
        _buttons.Add(button);
        this.Add(button);
    }

    protected virtual void Arrange(TaleCardLayout layout)
    {
        Rect.Size = new(Width, layout.Height);
        Scale(_person.Around(layout.Person.X, layout.Person.Y), layout.PersonScale);
        Scale(_iconImage.Around(layout.Person.X - 2, layout.Person.Y - 4, 132, 132), layout.PersonScale);
        Place(_descriptionText, layout.Words);
        _descriptionText.FontSize = layout.FontSize;
        _descriptionText.Wraps = !layout.HasOneLine;
        _descriptionText.Align = new(layout.HasOneLine ? .5f : 0, .5f);
        PlaceCost(costList, layout);
        Scale(_reward.Around(layout.Reward.X, layout.Reward.Y), layout.Scale);
        foreach (var button in _buttons)
        {
            Place(button, layout.Button);
            button.FontSize = layout.ButtonFontSize;
        }
    }

    protected static void PlaceCost(SimpleList list, TaleCardLayout layout) => Scale(Place(list, layout.Cost), layout.Scale);

    static UIComponent Place(UIComponent part, RectF area) => part.At(area.X, area.Y, area.Width, area.Height);

    static void Scale(UIComponent part, float size) => part.Object.Scale = new(size);

    Task OnClickComplete() => Screen.CompleteAction(Data, buyItems: false);
}
