using Corvane.Kit;
using Corvane.Spending;
using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>A board of the signpost. It hangs there once the place stands, leads to it, and bears a mark while the place has something to say.</summary>
/// <remarks>A click does the same as a tap on the building.</remarks>
public abstract class PlaceButton : UIComponent
{
    const float Height = 66, TextStart = 62, FaceRadius = 31;

    /// <summary>The board's point, and the marks over it.</summary>
    const float Tip = 58;

    readonly NotifyMark _notify = new();
    readonly Badge _count = new("", Tone.Sky, 20);
    readonly Button _button = new();

    /// <param name="name">One word, if possible.</param>
    /// <param name="person">Who runs the place.</param>
    /// <param name="back">The colour behind them.</param>
    protected PlaceButton(Lkey name, string person, Color back)
    {
        var text = Lettering.Outlined("", 27, Palette.Sign.Ink, Color.Hex(0xFFF3D6), .17f).Localized(name);
        var face = new Portrait(App.Assets.Get<Sprite>(person), back, FaceRadius) { Rect = { IgnoresLayout = true, Anchor = Anchor.Left with { Pivot = new(.5f) }, Position = new(16, 2) } };
        foreach (var mark in (UIComponent[])[_notify, _count])
            (mark.Rect.IgnoresLayout, mark.Rect.Anchor, mark.Rect.Position) = (true, Anchor.TopRight, new(-34, -4));
        _count.Rect.Pivot = new(.5f);
        _button.Clicked = Go;
        _button.StateChanged = _ => Rect.Shift = new(0, _button.State == ControlState.Pressed ? -4 : 0);
        Rect.Size = new(0, Height);
        Rect.MinWidth = 234;
        With = [_button, new ShapeImage { Shape = new ArrowBoardShape(Height) }, new Row { Padding = new(TextStart, 0, Tip, 8), Align = new(0, .5f), FitsWidth = true }];
        Children = [text, face, _notify, _count];
    }

    /// <summary>There is something to do or to fetch.</summary>
    protected abstract bool HasNews { get; }

    /// <summary>So often something can be done there now.</summary>
    protected virtual int Count => 0;

    /// <summary>False for a place that stands, but has nothing to do yet.</summary>
    protected virtual bool IsAtWork => true;

    /// <returns>Whether it hangs there.</returns>
    public bool UpdateView()
    {
        bool isOpen = IsBuilt && IsAtWork;
        Object.Active = isOpen;
        if (!isOpen)
            return false;
        _notify.SetActive(NotifyMark.Type.Complete, HasNews);
        int count = HasNews ? 0 : Count;
        _count.Object.Active = count > 0;
        _count.Text = $"{count}";
        return true;
    }

    protected abstract bool IsBuilt { get; }

    protected abstract void Go();
}

/// <typeparam name="T">The building that it leads to.</typeparam>
/// <inheritdoc/>
public abstract class PlaceButton<T>(Lkey name, string person, Color back) : PlaceButton(name, person, back) where T : CityBuildingBehaviour
{
    T? _building;

    protected sealed override bool IsBuilt => (_building = _building.Alive() ?? GameScenePlayerCity.Get()?.GetSlot<T>()) is { Interactable: true, isBuilt: true };

    protected sealed override void Go() => ItemFinderUtils.ShowCityBuilding<T>(needTap: true).Forget();
}
