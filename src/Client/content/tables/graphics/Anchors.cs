/// <summary>Tech titles of "anchors" rows: names of the transforms that models are attached to.</summary>
public static class Anchors
{
    public const string AnchorHead = "AnchorHead";
    public const string AnchorMuzzle = "AnchorMuzzle";
    public const string AnchorRailway = "anchor_railway";
    public const string BaseHumanHead = "Base HumanHead";
    public const string BossAnchor = "BossAnchor";
    public const string CatrigHub001Bone001Bone001Bone001 = "CATRigHub001Bone001Bone001Bone001";
    public const string FxBuildingAnchor = "FxBuildingAnchor";
    public const string LeftWeaponAnchor = "leftWeaponAnchor";
    public const string None = "None";
    public const string RightWeaponAnchor = "rightWeaponAnchor";
    public const int TotalCount = 10;
}
