/*
 * Lays an icon and a plated gauge on a sheet that slides in, and hands them to the hierarchy
 * component together with an alarm that works on the same plates.
 */
using QuarnGameUI;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the HUD's health bar of the player's base.</summary>
internal static class BaseBarWidget
{
    public static Component Make(Kit kit)
    {
        var hud = new HudLayout(kit);
        var root = hud.Widget("BaseBar", hud.BaseBar);
        var paper = hud.AddSheet(root, turn: 1);
        return root.Add<PlayerBaseHealthBarWidgetHierarchy>(widget =>
        {
            widget.Icon = paper.Picture("Icon", null, Spot.At(Alignment.Left, 16, 0, 76, 76));
            // The icon ends at 16 + 76 = 92, so the inset of 108 leaves 16 between it and the bar.
            var bar = kit.Plates(paper, Spot.Inside(108, 26, 30, 24), _ => kit.Art.BasePlate);
            widget.Line = bar.gauge;
            widget.Alarm = root.Add<BaseAlarm>(alarm =>
            {
                alarm.jolt = root.Jolting(root, growth: 0.08f);
                alarm.images = Array.ConvertAll(bar.plates, plate => new AlarmImage { image = plate, otherSprite = kit.Art.DangerPlate });
            });
        });
    }
}
