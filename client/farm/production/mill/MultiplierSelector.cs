namespace Corvane.Gui.Farm;

/// <summary>Lets the player choose how many times a crop is added to the mill at once: a row of numbers, with a marker on the chosen one.</summary>
public sealed class MultiplierSelector : UIComponent
{
    const float Cell = 74, Height = 56, Inset = 5;

    readonly int[] _multipliers;
    readonly ShapeImage _marker = new BlockShape(Tone.Leaf, 18, 5).Drawn().Sized(Cell, Height - 2 * Inset).In(Anchor.Left);
    readonly Label[] _texts;

    public MultiplierSelector(params int[] multipliers)
    {
        _multipliers = multipliers;
        _texts = [.. multipliers.Select(value => Lettering.Plain($"×{value}", 30))];
        Rect.Size = new(multipliers.Length * Cell + 2 * Inset, Height);
        With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 22 } }];
        Object.AddChild(_marker);
        for (int i = 0; i < multipliers.Length; i++)
            Object.AddChild(CreateButton(i));
        Setup(0);
    }

    public event Action? OnSelectionChanged;

    public int currentIndex { get; private set; }

    public int multiplier => _multipliers[currentIndex];

    /// <summary>Selects the multiplier at an index, without animation. If the index is invalid, the current multiplier stays selected.</summary>
    public void Setup(int index)
    {
        if (index >= 0 && index < _multipliers.Length)
            currentIndex = index;
        _marker.Object.KillTweens();
        _marker.Rect.Position = new(GetPosition(currentIndex), 0);
        Paint();
    }

    static float GetPosition(int index) => Inset + index * Cell;

    Panel CreateButton(int index) => new Panel
    {
        With = [new Button { Clicked = () => Select(index) }, new TouchArea()],
        Children = [_texts[index]]
    }.Sized(Cell, Height).In(Anchor.Left, new(GetPosition(index), 0, 0, 0));

    void Select(int index)
    {
        if (index == currentIndex)
            return;
        currentIndex = index;
        SoundConfig.C.defaultButtonClick.PlayOnceInUI();
        Paint();
        OnSelectionChanged?.Invoke();
        _marker.Rect.SlideTo(new(GetPosition(index), 0), .2f, Ease.OutCubic).InRealTime();
    }

    void Paint()
    {
        for (int i = 0; i < _texts.Length; i++)
            _texts[i].On(i == currentIndex ? Tone.Leaf : Tone.Milk);
    }
}
