namespace Quarn.Gallery;

/// <summary>The behaviour trees of the gallery's figures. Together they run every task that no level uses.</summary>
internal static class GalleryTrees
{
    /// <summary>Walks from point to point, and strikes twice at each.</summary>
    public const string Rounds = """
        { "variables": { "way": [], "point": 0, "self": null },
          "root": { "task": "Repeater", "children": [
            { "task": "Sequence", "children": [
              { "task": "NavMeshMoveWayPointTask", "way": "$way", "progress_": "$point" },
              { "task": "SelectNextPoint", "way": "$way", "index": "$point" },
              { "task": "GalleryRestTask", "seconds": 0.5 },
              { "task": "CrossFade", "animator": "$self", "stateName": "hit", "transition": 0.06 },
              { "task": "CrossFade", "animator": "$self", "stateName": "idle", "transition": 0.3, "wait": false },
              { "task": "GalleryRestTask", "seconds": 0.4 },
              { "task": "CrossFade", "animator": "$self", "stateName": "hit", "transition": 0.06 },
              { "task": "CrossFade", "animator": "$self", "stateName": "idle", "transition": 0.3, "wait": false },
              { "task": "GalleryRestTask", "seconds": 2.5 }
            ] }
          ] } }
        """;

    /// <summary>Runs down the left side, jumps to the right, runs up there and jumps back.</summary>
    public const string Patrol = """
        { "root": { "task": "Repeater", "children": [
            { "task": "Sequence", "children": [
              { "task": "SetAnimatorRunSpeed", "speed": 1.4 },
              { "task": "NavMeshPatrolTask", "way": [
                [-9, 0, 12], [-9, 0, 0], ["Infinity", "Infinity", "Infinity"], [9, 0, 0], [9, 0, 12], ["Infinity", "Infinity", "Infinity"], [-9, 0, 12]
              ] }
            ] }
          ] } }
        """;

    /// <summary>Walks to its mark, winds up in slow motion, and dashes along a straight line.</summary>
    public const string Dash = """
        { "variables": { "self": null, "node": null },
          "root": { "task": "Repeater", "children": [
            { "task": "Sequence", "children": [
              { "task": "NavMeshMoveTask", "offset": [-5, 0, -8.5] },
              { "task": "GalleryRestTask", "seconds": 0.5 },
              { "task": "SetAnimatorSpeed", "speed": 0.3 },
              { "task": "CrossFade", "animator": "$self", "stateName": "hit", "transition": -1, "wait": false },
              { "task": "GalleryRestTask", "seconds": 1.2 },
              { "task": "SetAnimatorSpeed", "speed": 1 },
              { "task": "TweenMove", "agent": "$node", "position": [5, 0, -8.5], "speed": 9 },
              { "task": "GalleryRestTask", "seconds": 0.5 }
            ] }
          ] } }
        """;
}
