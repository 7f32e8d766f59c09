namespace Corvane.Gui;

/// <summary>What the back key does: Escape on a keyboard.</summary>
public static class BackButtonBehaviour
{
    /// <summary>Once a frame.</summary>
    public static void CheckInput()
    {
        if (App.Input.Pressed(Key.Escape))
            ScreenController.Instance.TryHandleBack();
    }
}
