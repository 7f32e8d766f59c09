namespace Corvane.Gui.Events;

/// <summary>One step of a winning streak, with the factor by which it multiplies the points.</summary>
public sealed class EventMinigameStreakItem : UIComponent, IDataView<EventMinigameStreakItem.Data>
{
    const float Radius = 42;

    readonly ShapeImage _plate = new() { TakesPointers = false };
    readonly Label _text = Lettering.Plain("", 26);

    public EventMinigameStreakItem()
    {
        With = [_plate];
        Rect.Size = new(2 * Radius);
        this.Add(_text);
    }

    /// <summary>Whether this is the current step of the streak, so that its factor applies.</summary>
    public bool IsOn { get; private set; }

    public void SetData(Data data)
    {
        _text.Localized(GlobalKeys.XValueMerged[data.count]);
        SetActive(data.isOn);
    }

    public void SetActive(bool isOn)
    {
        IsOn = isOn;
        _plate.Shape = new PlateShape(isOn ? Tone.Honey.Face : Palette.White, Radius) { Rim = (isOn ? Palette.White : Tone.Honey.Face, 5), HasShadow = true };
        _text.On(isOn ? Tone.Honey : Tone.Milk);
    }

    public void Activate()
    {
        SetActive(true);
        this.Pop();
    }

    public void Deactivate() => SetActive(false);

    public readonly record struct Data(float count, bool isOn);
}
