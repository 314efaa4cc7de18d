using System.Numerics;

namespace Quarn.Engine;

/// <summary>A component that takes the pointer on its rectangle by itself.</summary>
internal interface IPointerTarget;

/// <summary>Is told when it is pressed. Whoever gets a press gets its release, wherever the pointer is then.</summary>
internal interface IPressTarget : IPointerTarget
{
    void Press(PointerEvent e);

    void Drag(PointerEvent e);

    /// <param name="isOver">The pointer is still there, and nothing else has taken it.</param>
    void Release(PointerEvent e, bool isOver);

    /// <summary>Keeps a drag in this direction, which a scroll view above would take otherwise.</summary>
    bool KeepsDrag(Vector2 direction);
}
