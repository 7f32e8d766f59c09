namespace Corvane.Gui;

/// <summary>Plays the usual sound whenever the player clicks a button or a toggle.</summary>
sealed class ClickSound : Component
{
    protected override void OnCreate() => Own(App.Pointers.Clicked.Follow(Play));

    static void Play(SceneObject clicked)
    {
        bool isControl = clicked.Get<Button>() != null || clicked.Get<UIButton>() != null || clicked.Get<Toggle>() != null;
        // Before the login, the sounds may not be loaded yet.
        if (isControl && Profile.current != null)
            SoundConfig.C.defaultButtonClick.PlayOnceInUI();
    }
}
