namespace Quarn.Engine;

/// <summary>Arranges the children of one node.</summary>
internal interface ILayoutDriver
{
    Transform Transform { get; }

    /// <summary>True while the driver is queued for layout. Set by <see cref="InterfaceLayout"/>.</summary>
    bool IsWaiting { get; set; }

    void Arrange();
}

/// <summary>
/// Runs pending layout before anybody reads a position or size, so a row may be filled and asked for a position in the same call. The Layout stage
/// only catches what nobody has asked for.
/// </summary>
internal static class InterfaceLayout
{
    // Far above what nested rows need. Beyond it, two drivers undo each other's work.
    private const int MostRoundsForEach = 50;

    private static readonly List<ILayoutDriver> Waiting = [];
    private static bool isSettling;
    private static int screenWidth;
    private static int screenHeight;

    /// <summary>Rises whenever elements come, go, move among their siblings or change their activity.</summary>
    public static int StructureVersion { get; private set; }

    public static void StructureChanged() => StructureVersion++;

    public static void Request(ILayoutDriver driver)
    {
        if (driver.IsWaiting)
            return;
        driver.IsWaiting = true;
        Waiting.Add(driver);
    }

    /// <summary>The Layout stage: after this, nothing changes any more before the picture is made.</summary>
    public static void Run()
    {
        foreach (Control control in ComponentList<Control>.Running)
            control.UpdateLook();
        foreach (Joystick stick in ComponentList<Joystick>.Running)
            stick.Check();
        Settle();
    }

    public static void Settle()
    {
        if (isSettling || (Waiting.Count == 0 && Screen.Width == screenWidth && Screen.Height == screenHeight))
            return;
        isSettling = true;
        try
        {
            FollowScreen();
            ArrangeAll();
        }
        finally
        {
            isSettling = false;
        }
    }

    private static void FollowScreen()
    {
        if (Screen.Width == screenWidth && Screen.Height == screenHeight)
            return;
        (screenWidth, screenHeight) = (Screen.Width, Screen.Height);
        foreach (Canvas canvas in ComponentList<Canvas>.Running)
            canvas.Resized();
    }

    private static void ArrangeAll()
    {
        Waiting.RemoveAll(static driver => !((Component)driver).Exists());
        int roundsLeft = MostRoundsForEach * Math.Max(Waiting.Count, 10);
        while (Waiting.Count > 0)
        {
            // The deepest first: the size of a group may follow from the groups inside it.
            int next = 0;
            int deepest = -1;
            for (int i = 0; i < Waiting.Count; i++)
            {
                int depth = Depth(Waiting[i].Transform);
                if (depth > deepest)
                    (next, deepest) = (i, depth);
            }

            ILayoutDriver driver = Waiting[next];
            Waiting.RemoveAt(next);
            driver.Arrange();

            // What it changed itself is no reason to begin again.
            driver.IsWaiting = false;
            if (--roundsLeft > 0)
                continue;
            EngineConsole.Warn($"The layout of {driver.Transform.Description} does not settle: groups around it undo each other's sizes.");
            foreach (ILayoutDriver left in Waiting)
                left.IsWaiting = false;
            Waiting.Clear();
        }
    }

    private static int Depth(Transform node)
    {
        int depth = 0;
        for (Transform? above = node.ParentNode; above != null; above = above.ParentNode)
            depth++;
        return depth;
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        Waiting.Clear();
        isSettling = false;
        (screenWidth, screenHeight) = (0, 0);
        StructureVersion = 0;
    }
}
