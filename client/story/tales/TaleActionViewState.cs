using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Story;

/// <summary>One look of an action's card: who asks, for what, what it takes and what it brings.</summary>
public abstract class TaleActionViewState : UIComponent
{
    /// <summary>Of the card.</summary>
    public const float Width = 1044, Height = 160, LargeHeight = 330;

    readonly List<BlockButton> _buttons = [];
    readonly GiverView _person = new(60);
    readonly Image _iconImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _descriptionText = Lettering.Plain("", 32);
    readonly Panel _reward = new();

    protected TaleActionViewState(TaleScreen screen, Tone tone)
    {
        Screen = screen;
        Background = new ShapeImage { Shape = new BlockShape(tone, 30, 8), TakesPointers = false };
        costList = new() { prefab = () => new TaleCostView(), With = [new Row { Gap = 14, Align = new(0, .5f) }] };
        (_descriptionText.Wraps, _descriptionText.Align, _descriptionText.LineSpacing, _descriptionText.MinFontSize) = (true, new(0, .5f), 1.05f, 24);
        completeButton = new BlockButton(Tone.Leaf) { FontSize = 38, IgnoresDoubleClicks = true, Clicked = () => OnClickComplete().Forget() }.Localized(TaleActionView.Complete);
        With = [Background];
        this.Add(_person, _iconImage, _descriptionText, costList, _reward);
        AddButton(completeButton);
    }

    public abstract TaleActionView.StateType Type { get; }

    /// <summary>Hands in what the action takes.</summary>
    public BlockButton completeButton { get; }

    /// <summary>Where its letters come from.</summary>
    public UIRect Reward => _reward.Rect;

    protected ShapeImage Background { get; }

    protected SimpleList costList { get; }

    protected TaleActionData Data { get; private set; } = null!;

    /// <summary>None when the tale has ended meanwhile.</summary>
    protected TaleActionProgress? Progress => Tales.InstanceReadonly.GetProgress(Data);

    /// <summary>Does what the buttons say.</summary>
    protected TaleScreen Screen { get; }

    public virtual void SetData(TaleActionData data)
    {
        Data = data;
        Arrange(Screen.HasFewActions);
        _person.Show(data.icon, _iconImage);
        _descriptionText.Localized(data.description);
        _reward.Object.DestroyChildren();
        _reward.Add(new Amount(data.Reward.GetIcon(), "", 36).Localized(GlobalKeys.PlusValue[data.Reward.amount]).Around(0, 0));
        SetCost();
    }

    protected virtual void SetCost() => costList.SetData(Progress?.Cost);

    /// <summary>At the right, where there is room for one.</summary>
    protected void AddButton(BlockButton button)
    {
        _buttons.Add(button);
        this.Add(button);
    }

    /// <summary>Puts everything in its place.</summary>
    /// <param name="isLarge">The card has the room of two.</param>
    protected virtual void Arrange(bool isLarge)
    {
        Rect.Size = new(Width, isLarge ? LargeHeight : Height);
        float size = isLarge ? 1.65f : 1, textLeft = isLarge ? 270 : 164;
        var person = isLarge ? new Vector2(142, 161) : new(82, 84);
        Scale(_person.Around(person.X, person.Y), size);
        Scale(_iconImage.Around(person.X - 2, person.Y - 4, 132, 132), size);
        _descriptionText.At(textLeft, isLarge ? 36 : 10, isLarge ? 500 : 620, isLarge ? 124 : 58);
        _descriptionText.FontSize = isLarge ? 44 : 32;
        PlaceCost(costList, isLarge);
        Scale(isLarge ? _reward.Around(907, 98) : _reward.Around(712, 104), isLarge ? 1.35f : 1);
        foreach (var button in _buttons)
        {
            button.At(isLarge ? 784 : 804, isLarge ? 158 : 30, isLarge ? 246 : 216, isLarge ? 120 : 92);
            button.FontSize = isLarge ? 44 : 38;
        }
    }

    /// <summary>What the action takes, or needs first, stands below its words.</summary>
    protected static void PlaceCost(SimpleList list, bool isLarge) =>
        Scale(isLarge ? list.At(270, 186, 352, 58) : list.At(164, 76, 470, 58), isLarge ? 1.35f : 1);

    protected static void Scale(UIComponent part, float size) => part.Object.Scale = new(size);

    Task OnClickComplete() => Screen.CompleteAction(Data, buyItems: false);
}
