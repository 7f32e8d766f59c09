using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Story;

/// <summary>One look of an action's card: who asks, for what, what it takes and what it brings.</summary>
public abstract class TaleActionViewState : UIComponent
{
    /// <summary>Of the card.</summary>
    public const float Width = 1044, Height = 160;

    const float TextLeft = 164;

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
        Rect.Size = new(Width, Height);
        With = [Background];
        this.Add(_person.At(22, 24), _iconImage.At(14, 14, 132, 132), _descriptionText.At(TextLeft, 10, 620, 58), costList.At(TextLeft, 76, 470, 58), _reward.Around(712, 104), Button(completeButton));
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
        var person = GiverView.FindPerson(data.icon);
        _person.Show(person);
        _iconImage.Show(person == null ? data.icon.GetSprite() : null);
        _descriptionText.Localized(data.description);
        _reward.Object.DestroyChildren();
        _reward.Add(new Amount(data.Reward.GetIcon(), "", 36).Localized(GlobalKeys.PlusValue[data.Reward.amount]).Around(0, 0));
        SetCost();
    }

    protected virtual void SetCost() => costList.SetData(Progress?.Cost);

    /// <summary>At the right, where there is room for one.</summary>
    protected static BlockButton Button(BlockButton button) => button.At(804, 30, 216, 92);

    Task OnClickComplete() => Screen.CompleteAction(Data, buyItems: false);
}
