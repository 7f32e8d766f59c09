namespace Engine;

public sealed class Button : Control, IPointerClick
{
    public Action? Clicked { get; set; }

    /// <summary>Of clicks in quick succession only the first counts, also when that met what lay there before: for what costs something and could be done again at once.</summary>
    public bool IgnoresDoubleClicks { get; set; }

    /// <summary>As if the player had clicked: nothing happens when it can't be used.</summary>
    public void Click()
    {
        if (CanUse)
            Clicked?.Invoke();
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (!CanUse)
            return;
        // Only a click that counted makes others wait: whoever keeps clicking gets an answer, too.
        if (e.Button != MouseButton.Left || IgnoresDoubleClicks && (App.Pointers.IsRepeated(Object) || App.Pointers.IsMeantForAnother(Object, e.Position)))
        {
            e.IsIgnored = true;
            return;
        }
        Click();
    }
}
