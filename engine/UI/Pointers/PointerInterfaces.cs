namespace Engine;

public interface IPointerDown { void OnPointerDown(PointerEvent e); }

/// <summary>Receives the end of a press, even if another object's drag ends it. Not sent to inactive or destroyed objects.</summary>
public interface IPointerUp { void OnPointerUp(PointerEvent e); }

/// <summary>Receives clicks: the pointer was pressed and released on the same object, without a drag.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent e); }

public interface IPointerEnter { void OnPointerEnter(PointerEvent e); }

/// <summary>Receives the moment when a pointer leaves the object or enters an inner one with enter or exit events. Not sent to inactive objects.</summary>
public interface IPointerExit { void OnPointerExit(PointerEvent e); }

/// <summary>Receives the beginning of a drag: the pressed pointer has moved farther than <see cref="Pointers.DragThreshold"/>.</summary>
public interface IPointerDragBegin { void OnPointerDragBegin(PointerEvent e); }

public interface IPointerDrag { void OnPointerDrag(PointerEvent e); }

/// <summary>Receives the end of a drag, even if the window loses the focus or the object is destroyed.</summary>
public interface IPointerDragEnd { void OnPointerDragEnd(PointerEvent e); }

public interface IPointerScroll { void OnPointerScroll(PointerEvent e); }
