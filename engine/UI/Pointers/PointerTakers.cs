namespace Engine;

public interface IPointerDown { void OnPointerDown(PointerEvent e); }
public interface IPointerUp { void OnPointerUp(PointerEvent e); }

/// <summary>Pressed and released on the same object without a drag.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent e); }

public interface IPointerEnter { void OnPointerEnter(PointerEvent e); }
public interface IPointerExit { void OnPointerExit(PointerEvent e); }

/// <summary>The pointer moved further than <see cref="Pointers.DragThreshold"/> while pressed.</summary>
public interface IPointerDragBegin { void OnPointerDragBegin(PointerEvent e); }

public interface IPointerDrag { void OnPointerDrag(PointerEvent e); }

/// <summary>Always follows a begun drag, also when the window loses the focus or the object goes.</summary>
public interface IPointerDragEnd { void OnPointerDragEnd(PointerEvent e); }

public interface IPointerScroll { void OnPointerScroll(PointerEvent e); }
