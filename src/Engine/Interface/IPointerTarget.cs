using System.Numerics;

namespace Quarn.Engine;

/// <summary>A component that pointer hit tests find on its rectangle, even without a graphic.</summary>
internal interface IPointerTarget;

/// <summary>A pointer target that receives presses and drags. Whoever gets a press gets its release, wherever the pointer is then.</summary>
internal interface IPressTarget : IPointerTarget
{
    void Press(PointerEvent e);

    void Drag(PointerEvent e);

    /// <param name="isOver">The pointer is still there, and nothing else has taken it.</param>
    void Release(PointerEvent e, bool isOver);

    /// <summary>Whether it keeps a drag in this direction, which a scroll view above would take otherwise.</summary>
    bool KeepsDrag(Vector2 direction);
}
