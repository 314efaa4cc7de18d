using System.Numerics;
using QuarnGameBuildingModule;
using SharedModel;

namespace QuarnBuildingModule;

/// <summary>Shows a building at its grade, and keeps its health. Grade 0 is not built.</summary>
public class BuildingController : DisposableList, IEnemyTarget
{
    protected readonly Context context_;

    private readonly ISharedModelManager modelManager_;
    private readonly BuildingComponent hierarchy_;
    private readonly QuarnBuildingsEntry? entry_;
    private int maxHealth_;
    private int health_;

    public BuildingController(Context context, BuildingComponent hierarchy)
    {
        context_ = context;
        hierarchy_ = hierarchy;
        Name = hierarchy.SceneObject.Name;
        modelManager_ = context.GetSharedObject<ISharedModelManager>();
        entry_ = context.content!.Get<QuarnBuildingsEntry>(hierarchy.EntryId);
        UpdateRoom();
    }

    public BuildingComponent Component => hierarchy_;

    /// <summary>Its key in the player's state.</summary>
    public string Name { get; }

    public int EntryId => hierarchy_.EntryId;

    public bool IsComplex => hierarchy_.IsComplex;

    public int Health => health_;

    /// <summary>True while it has health. False once its level has been unloaded.</summary>
    public bool IsAlive => health_ > 0 && hierarchy_.Exists();

    /// <summary>True when the player's state has a record of this building.</summary>
    public bool IsActive => Model is not null;

    public int Grade => Model?.Grade ?? 0;

    /// <summary>The row of the current grade; null while it is not built. Grades beyond the last row use that row.</summary>
    public QuarnBuildingGradeEntry? GradeEntry =>
        Math.Min(Grade, entry_?.Grade.Count ?? 0) is > 0 and var grade ? entry_!.Grade.Item(grade - 1) : null;

    /// <summary>The index of the current grade's objects in the component, or -1. Grades beyond the last entry use that entry.</summary>
    protected int LookIndex => Math.Min(Grade, hierarchy_.GradesObjects.Length) - 1;

    private BuildingSharedModel? Model => modelManager_.GetNode<BuildingSharedModel>(Name);

    public virtual Transform GetTransform(Vector3 enemyPos) => hierarchy_.Transform;

    public virtual Transform GetHitPoint(Vector3 enemyPos) => hierarchy_.HitPoint;

    /// <summary>Shows the current grade and restores full health.</summary>
    public void UpdateRoom()
    {
        ResetHealth();
        ShowGrade();
    }

    /// <summary>Plays the build animation of the current grade, plate by plate.</summary>
    public void PlayRise()
    {
        if (LookIndex >= 0 && hierarchy_.GradesObjects[LookIndex] is { } look)
            PlateRise.Play(look.AnimatedObjects);
        PlayOnEachPiece(GameEffects.Built);
    }

    public void SetDamage(int damage)
    {
        if (!IsAlive)
            return;
        health_ = Math.Max(0, health_ - damage);
        ShowHealth();
        if (health_ > 0)
            return;
        PlayFall();
        hierarchy_.SceneObject.SetActive(false);
    }

    private void PlayFall()
    {
        foreach (var shown in (LookIndex >= 0 ? hierarchy_.GradesObjects[LookIndex]?.ObjectsToActivate : null) ?? [])
            if (shown.Exists())
                PlateRise.PlayFall(shown);
        PlayOnEachPiece(GameEffects.BuildingFalls);
    }

    private void PlayOnEachPiece(int effectId)
    {
        if (hierarchy_.OrNone() is ComplexBuildingComponent complex)
            foreach (var segment in complex.Segments)
                GameEffects.Play(context_, effectId, segment.Transform.Position, source: this);
        else
            GameEffects.Play(context_, effectId, hierarchy_.Transform.Position, source: this);
    }

    private void ResetHealth()
    {
        if (Grade > (entry_?.Grade.Count ?? 0))
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"Building \"{Name}\" has reached grade {Grade}, for which row {EntryId} has no values");
        if (GradeEntry is not { } grade)
            return;
        maxHealth_ = health_ = grade.Durability;

        // A building that has fallen stands up again when its next grade is paid.
        hierarchy_.SceneObject.SetActive(true);
        ShowHealth();
    }

    private void ShowHealth() => hierarchy_.LocationProgressIndicator.OrNone()?.SetFill((float)health_ / Math.Max(1, maxHealth_));

    private void ShowGrade()
    {
        var foundation = hierarchy_.ObjectsToDeactivate;
        for (var i = 0; i < foundation.Length; i++)
        {
            if (foundation[i].Exists())
                foundation[i].SetActive(Grade == 0);
            else
                Exc.Report($"Room with id {EntryId} has empty object in {i} deactivation hierarchy");
        }

        // All are hidden first, since an object may belong to several grades.
        for (var i = 0; i < hierarchy_.GradesObjects.Length; i++)
            SetLookActive(i, false);
        if (LookIndex < 0)
            return;
        if (hierarchy_.GradesObjects[LookIndex] is not { } look)
        {
            Exc.Report($"Room with id {EntryId} has no elements for grade {Grade}");
            return;
        }

        SetLookActive(LookIndex, true);
        hierarchy_.ProjectileSpawnPoint.OrNone()?.LocalPosition = look.ShotPoint;
        hierarchy_.LocationProgressIndicator.OrNone()?.Transform.LocalPosition = look.BarPoint;
    }

    private void SetLookActive(int index, bool active)
    {
        foreach (var shown in hierarchy_.GradesObjects[index]?.ObjectsToActivate ?? [])
        {
            if (shown.Exists())
                shown.SetActive(active);
            else if (!active)
                Exc.Report($"Room with id {EntryId} has empty object in {index} grade hierarchy");
        }
    }
}
