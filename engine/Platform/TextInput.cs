using static SDL.SDL3;

namespace Engine;

/// <summary>Controls when the system reports typed text, and where its input methods, such as those for Chinese, open their windows.</summary>
sealed unsafe class TextInput(Window window)
{
    bool _isOn;
    RectF _area;

    /// <param name="target">The text field that has the focus, or null.</param>
    public void Serve(ITextTarget? target)
    {
        if (target == null)
        {
            if (_isOn)
                SDL_StopTextInput(window.Native);
            _isOn = false;
            return;
        }
        if (!_isOn)
            SDL_StartTextInput(window.Native);
        _isOn = true;
        var area = target.ComposingArea;
        if (area == _area)
            return;
        _area = area;
        var rect = window.ToSystem(area);
        SDL_SetTextInputArea(window.Native, &rect, 0);
    }
}
