namespace Corvane.Gui;

// Adds controls, such as buttons and tabs, and parts that change during the game: progress bars, timers and tooltips.
// New parts belong to _childTarget, the inside of this group, but timers to the group itself. A returned ProtoGui adds parts inside the new one.
public sealed partial class ProtoGui
{
    readonly ToggleGroup _toggles = new();

    /// <param name="click">Called when the button is clicked, in addition to the handler of the template.</param>
    /// <param name="tone">The colours of the button. Null keeps those of the template.</param>
    public ProtoGui Button(Action? click = null, Func<SceneObject>? style = null, Tone? tone = null)
    {
        var group = Group(style ?? set.button);
        if (!group.TryGetValue<BlockControl>(out var button))
            return group;
        button.Clicked += click;
        button.Tone = tone ?? button.Tone;
        // Parts that are added to the button belong to its face, so that they move down with it when the button is pressed.
        if (button is ProtoGuiButton { Content: var face })
            group._childTarget = face.Rect;
        return group;
    }

    /// <summary>Adds a close button. That of the default template closes the screen.</summary>
    public void CloseButton(Func<SceneObject>? style = null) => Element(style ?? set.closeButton);

    /// <param name="prompt">The text that is visible while the field is empty.</param>
    public LayoutContent<UIInputField> Input(LString prompt, Func<SceneObject>? style = null, Action<string>? changeEvent = null)
    {
        var content = Element<UIInputField>(style ?? set.input);
        content.value?.onValueChanged += changeEvent;
        content.target.Object.GetBelow<InputField>()?.Hint?.Localized(prompt);
        return content;
    }

    /// <summary>Adds a toggle, which looks like a tab by default.</summary>
    /// <param name="grouped">Whether switching on the toggle switches off the other grouped toggles of the same <see cref="ProtoGui"/>.</param>
    public ProtoGui Toggle(bool grouped, Action<bool>? click = null, Func<SceneObject>? style = null)
    {
        var group = Group(style ?? set.tab);
        if (!group.TryGetValue<Toggle>(out var toggle))
            return group;
        if (grouped)
            toggle.Group = _toggles;
        toggle.Changed += click;
        return group;
    }

    /// <summary>Adds a tab. Only one tab of a group can be selected.</summary>
    public ProtoGui Tab<T>(Action<T> click, T data, Func<SceneObject>? style = null) => Toggle(grouped: true, isOn =>
    {
        if (isOn)
            click(data);
    }, style);

    /// <summary>Adds a progress bar. <paramref name="bar"/> is null if the template contains none.</summary>
    public ProtoGui ProgressBar(out Bar? bar, Func<SceneObject>? style = null) => Group(style ?? set.progressbar).Extract(out bar);

    /// <summary>Adds a timer, which shows a countdown on an existing bar, text or both. Set its <see cref="DisplayTimer.range"/> to start it.</summary>
    public DisplayTimer Timer(Bar? bar, LText? time)
    {
        var timer = new DisplayTimer { progressBar = new() { bar = bar, text = time, format = ProgressBarFormat.Timer }, Object = { Name = "Timer" } };
        timer.Rect.IgnoresLayout = true;
        return target.Object.AddChild(timer);
    }

    /// <summary>Adds a tooltip. It is hidden until it is shown.</summary>
    /// <returns>An object that adds further parts to the tooltip.</returns>
    public ProtoGui Tooltip<T>(out T tooltip, TooltipPosition position = TooltipPosition.LeftOrRight) where T : ProtoGuiTooltip, new()
    {
        tooltip = _childTarget.Object.AddChild(new T { position = position });
        var content = new ProtoGui(tooltip.Content.Rect, set);
        tooltip.Fill(content);
        return content;
    }
}
