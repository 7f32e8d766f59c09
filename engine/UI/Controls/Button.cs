namespace Engine;

public sealed class Button : Control, IPointerClick
{
    public Action? Clicked { get; set; }

    /// <summary>Whether the button ignores clicks that quickly follow a click on the same button or at the same position.</summary>
    /// <remarks>Set this if a click costs something or opens a screen.</remarks>
    public bool IgnoresDoubleClicks { get; set; }

    /// <summary>Calls <see cref="Clicked"/>, but doesn't raise <see cref="Pointers.Clicked"/>. Does nothing if the button can't be used.</summary>
    public void Click()
    {
        if (CanUse)
            Clicked?.Invoke();
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (!CanUse)
        {
            App.Pointers.Ignore(Object, "the button is disabled");
            return;
        }
        // IsRepeated measures the time since the last click that had an effect. So a player who keeps clicking still gets a reaction from time to time.
        if (e.Button != MouseButton.Left || IgnoresDoubleClicks && (App.Pointers.IsRepeated(Object) || App.Pointers.CatchStrayClick(Object, e.Position)))
        {
            e.IsIgnored = true;
            App.Pointers.Ignore(Object, "it isn't a left click, or it follows another click too quickly");
            return;
        }
        Click();
    }
}
