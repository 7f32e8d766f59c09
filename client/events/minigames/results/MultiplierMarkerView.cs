namespace Corvane.Gui.Events;

/// <summary>A badge with the factor by which a score is multiplied.</summary>
public sealed class MultiplierMarkerView : UIComponent
{
    readonly CanvasGroup _canvasGroup = new();
    readonly Badge _multiplierCount;

    public MultiplierMarkerView(float radius = 46)
    {
        _multiplierCount = new("", Tone.Honey, radius);
        Rect.Size = default;
        With = [_canvasGroup];
        Children = [_multiplierCount];
    }

    public float Alpha { get => _canvasGroup.Alpha; set => _canvasGroup.Alpha = value; }

    public void Setup(Data data)
    {
        Object.Active = data.isEnabled;
        _multiplierCount.Localized(GlobalKeys.XValueMerged[data.multiplierCoef]);
    }

    /// <param name="isEnabled">Whether the score is multiplied. Otherwise the badge is hidden.</param>
    public readonly record struct Data(bool isEnabled, float multiplierCoef);
}
