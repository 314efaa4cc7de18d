/*
 * Plants mistakes in the game's own content and checks that the builder names each one at the
 * right line. A case describes its edits in the small language of ContentCopy.Change, then runs
 * either Check, which applies the rules alone, or Package.Make, which also makes the products.
 * AssertTold wants one message at the exact place and lets others stand beside it; tests that care
 * about the number of messages count them separately. Further tests guard the opposite side: clean
 * content stays silent, honest values are not refused, and missing files make no rule throw.
 */
using System.Text;
using System.Text.RegularExpressions;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Icons;
using Quarn.ContentBuilder.Pipeline;

namespace Quarn.Game.Tests.Builder;

/// <summary>Each case is a mistake whatever the shipped values are: where a rule compares two of them, the case sets both.</summary>
public sealed class RuleTests
{
    /// <summary>
    /// Replaces all plots of first_ring, so that sums over them do not depend on the shipped level.
    /// Both plots hold the building "left" at one place, and 102 opens after 101. With prices 7 and
    /// 2 they cost 9 together, which is the number one case expects beside a level that holds 4.
    /// The text contains no "; " inside, so a case can append it as a single change, and it is a
    /// constant because attributes accept nothing else.
    /// </summary>
    private const string TwoPlots = "levels/first_ring.json plots={ \"101\": [\"left\", -4, -1.6], \"102\": [\"left\", -4, -1.6, \"after\", 101] }";

    /// <summary>
    /// The place has no part after the file name, so Change replaces the whole table instead of one
    /// cell. Afterwards trudge alone has items, namely row 1 and row 2, and the mallet is the
    /// second of them whatever the shipped table says. Other mobs lose their items by this and may
    /// cause messages of their own, which does no harm because AssertTold passes over messages that
    /// it was not asked for.
    /// </summary>
    private const string TrudgeWithMallet = "tables/quarn_mob_items.csv=id,mob,item\n1,trudge,trudge\n2,trudge,trudge_mallet";

    /// <summary>
    /// The ground for all other cases: as the untouched content is silent, a message in a case
    /// comes from the planted change. Make is used so that problems found while making count too,
    /// and All includes advice, so a new warning about shipped content fails here as well.
    /// </summary>
    [Fact]
    public void TheShippedContentHasNoProblemAndGetsNoAdvice() => Assert.Empty(Package.Make(new ContentCopy().Files).Problems.All);

    /// <summary>
    /// The arguments are the change, the words of the message and, if it differs from the place of
    /// the first change, the place. Numbers in the words follow from values set in the case. With a
    /// disc of radius 1.5 and scale 2 the base reaches 3.0; an agent of 0.8 makes 3.8, and divided
    /// by 0.95 that is the 4.0 in the message. Likewise a tip that ends at 1, with a lag of 4 for
    /// each of two further nodes, ends at 9.0.
    /// </summary>
    [Theory]
    // Files, cells and links
    [InlineData("tables/mony.csv=id", "error: … Did you mean \"money.csv\"?")]
    [InlineData("money Coins srot=1", "error: … Did you mean \"sort\"?", "money")]
    [InlineData("money RedSphere id=1", "error: … id is 1, needs more than 1")]
    [InlineData("settings ButtonSound ref_id=0", "ref_id is 0")]
    [InlineData("money RedSphere key=GreenSphere", "stands in line 2 already", "money GreenSphere")]
    [InlineData("sound_groups pay avoid_overlay=2", "needs 0 or 1")]
    [InlineData("quarn_enemy_parameters 1 size=NaN", "size is \"NaN\", needs a number")]
    [InlineData("quarn_enemy_parameters 1 health=2.5", "needs a whole number")]
    [InlineData("quarn_enemy_parameters 1 size=0,8", "decimal point, not a comma")]
    [InlineData("quarn_enemy_parameters 1 size=\"0,8\"", "decimal point")]
    [InlineData("quarn_enemy_parameters 1 size=\"0.8", "A quote is not closed")]
    [InlineData("quarn_enemy_spawner_settings 1 mob=trugde", "Did you mean \"trudge\"?")]
    [InlineData("quarn_mob_items 1 item=0", "item is empty")]
    [InlineData("music calm sound=", "sound is empty")]
    [InlineData("effects built bundle=biult", "there is no effects/biult.json. Did you mean \"built\"?")]
    [InlineData("effects built bundle=../built", "may hold only a to z")]
    [InlineData("production_items moss bundle=", "bundle is empty")]
    [InlineData("animations lob bundle=", "bundle is empty")]
    // Rows that the game knows
    [InlineData("-tables/shop_settings.csv", "no row with id 1")]
    [InlineData("mob_types range id=3", "id is 3, needs 2")]
    [InlineData("-stat_events fps", "no row with id 37")]
    [InlineData("game_settings 7 tech_title=vibraton", "needs \"vibration\"")]
    [InlineData("ui_element * tech_title=SHOP", "already", "ui_element 2")]
    // Levels and quests
    [InlineData("quarn_levels * order=50", "Write 0.", "quarn_levels two_gates")]
    [InlineData("quarn_levels * order=0", "Write 1.", "quarn_levels two_gates")]
    [InlineData("quarn_levels * is_active=0; quarn_levels first_ring is_active=1", "No active level is left", "quarn_levels")]
    [InlineData("quarn_levels first_ring size_x_max=5; quarn_levels first_ring size_x_min=-5; quarn_player_level_settings * scale=6",
        "more than 7.0 (size_x_min + twice the pit's largest scale")]
    [InlineData("quarn_quest_settings * level=first_ring", "two_gates: It has no quest", "quarn_levels two_gates")]
    [InlineData("levels/three_winds.json pit=[0, 2.6]; levels/three_winds.json base=[0, 0]; quarn_settings 1 camera_vertical_angle=40", "warning: … the base hides it")]
    [InlineData("levels/three_winds.json pit=[900, 0]; quarn_levels three_winds size_x_max=999", "warning: … shows 0 things that fit", "levels/three_winds.json itemAreas")]
    [InlineData("levels/three_winds.json plots={ \"301\": [\"left\", 0, -6] }; levels/three_winds.json pit=[0, 0]; quarn_settings 1 camera_distance=16; " +
        "quarn_settings 1 camera_vertical_angle=58", "warning: … With the pit at [0, 0], plot 301 lies under a panel")]
    [InlineData("levels/first_ring.json plots={ \"101\": [\"left\", 99, 0] }", "warning: … plot 101 lies under a panel or out of the picture")]
    [InlineData("quarn_quest_settings 21 complete_value=0", "needs more than 0")]
    [InlineData("quarn_quest_type build id=99", "from 1 to 6", "quarn_quest_settings 10")]
    [InlineData("quarn_quest_settings 11 quest_type=prepare", "the tutorial needs 9", "quarn_levels first_ring")]
    [InlineData("quarn_quest_settings 11 level=two_gates", "start the tutorial's steps")]
    [InlineData("quarn_quest_settings * quest_type=wait", "never counts", "quarn_quest_settings 21")]
    [InlineData("quarn_quest_settings 41 complete_value=9999; quarn_quest_settings 41 quest_type=collect", "the level holds")]
    [InlineData("resources_to_spawn 3 amount=1; resources_to_spawn 3 resource=ember_s", "the tutorial can stall", "quarn_quest_settings 9")]
    [InlineData("resources_to_spawn * amount=0; resources_to_spawn 1 amount=4; levels/first_ring.json items={}; interactive_objects 101 price=7; interactive_objects 102 price=2; " + TwoPlots,
        "plots cost 9, and the level holds 4", "quarn_quest_settings 9")]
    [InlineData("quarn_quest_settings 33 complete_value=9999; quarn_quest_settings 33 quest_type=kill", "enemies of level 1")]
    [InlineData("quarn_quest_settings 10 complete_value=3; " + TwoPlots, "at most 2, the plots")]
    [InlineData("quarn_quest_settings 42 quest_type=build; interactive_objects * price=999", "twice the price")]
    [InlineData("quarn_quest_settings 42 quest_type=build; quarn_settings 1 max_resources_capacity=1", "could be wasted")]
    [InlineData("interactive_objects 101 price=2; quarn_quest_settings 9 complete_value=3; " + TwoPlots, "needs 3, what quest 9 collects")]
    [InlineData("interactive_objects 101 price=999; interactive_objects 102 price=1; " + TwoPlots,
        "error: … cannot be finished: the level holds too little to pay for plot 101, 102,", "quarn_quest_settings 10")]
    // Enemies
    [InlineData("quarn_enemy_spawner_settings 1 mob=flanker; behaviours/flanker.json root={ \"task\": \"SetAnimatorRunSpeed\", \"speed\": 99 }", "warning: … runs away from a pit")]
    [InlineData("quarn_levels first_ring size_x_min=1", "has to hold the point [0, 0]")]
    [InlineData("quarn_quest_settings 11 quest_type=build", "a level's last quest")]
    [InlineData("quarn_enemy_spawner_settings 1 spawner_number=99", "no more enemyPoints")]
    [InlineData("quarn_enemy_spawner_settings 1 spawn_time=0", "spawn_time is 0")]
    [InlineData("quarn_enemy_spawner_settings 1 mob=trudge; quarn_enemy_spawner_settings 1 enemy=lob", "like the mob trudge")]
    [InlineData("quarn_enemy_spawner_settings 1 start_quest_id=9", "Take one of 0, 10, 11.")]
    [InlineData("quarn_enemy_spawner_settings 1 start_quest_id=21", "a quest of first_ring")]
    [InlineData("quarn_enemy_spawner_settings 1 enemy_level=99", "has in quarn_enemy_parameters")]
    [InlineData("levels/first_ring.json enemyPoints[0]=[0, 0]; quarn_levels * size_x_min=-31; quarn_levels * size_x_max=32; quarn_levels * size_y_min=-33; quarn_levels * size_y_max=34",
        "inside the level's rectangle (quarn_levels: x from -31 to 32, z from -33 to 34)")]
    [InlineData("quarn_enemy_spawner_settings * level=two_gates", "warning: … no enemy has come", "quarn_quest_settings 11")]
    [InlineData("tables/quarn_enemy_parameters.csv=id,enemy,enemy_level\n1,trudge,1\n2,1,1", "stands in line 2 already", "quarn_enemy_parameters 2")]
    [InlineData("quarn_enemy_parameters 1 enemy_level=70", "a level of the pit")]
    [InlineData("quarn_enemy_parameters 1 size=0.81; quarn_enemy_parameters 1 enemy_level=1", "at most 0.8")]
    [InlineData("quarn_enemy_parameters 1 damage=0", "damage is 0")]
    [InlineData("quarn_enemy_parameters 1 attack_distance=2; quarn_enemy_parameters 1 key=; nav_mesh_agent * radius=0.8; quarn_player_base_settings 1 scale=2; " +
        "models/base.json piles=[{ \"shape\": \"disc\", \"radii\": [1.5], \"thick\": 1 }]",
        "error: trudge 1: attack_distance is 2, needs more than 4.0 (base 3.0 + agent 0.8, divided by 0.95). Raise it, or make the base narrower.")]
    [InlineData("nav_mesh_agent walker stopping_distance=0.6; quarn_enemy_parameters * attack_distance=10",
        "less than 0.5 (0.05 × the attack_distance 10), or enemies stop out of reach")]
    [InlineData("nav_mesh_agent walker speed=99", "warning: … runs away from the pit")]
    [InlineData("slots weapon rig=1", "One slot is the rig")]
    [InlineData("quarn_mob_items * mob=lob", "0 items in the slot of the rig", "quarn_mobs trudge")]
    [InlineData("item trudge model_id=0", "cannot be seen")]
    [InlineData("item trudge_mallet animation=lob; " + TrudgeWithMallet, "a second replaces the first", "quarn_mobs trudge")]
    [InlineData("animations lob root_motion=0", "runs on the spot")]
    [InlineData("nav_mesh_agent walker speed=2; quarn_mobs lob nav_mesh_agent=walker; animations/lob.json clips.run.rootSpeed=3", "warning: … should be 3, the rootSpeed of \"run\"")]
    [InlineData("animations/lob.json clips={}", "The clip \"hit\" is missing")]
    [InlineData("animations/lob.json clips.run.rootSpeed=0", "runs on the spot")]
    [InlineData("animations/lob.json clips.idle.loops=false", "or the figure freezes")]
    [InlineData("animations/lob.json clips.run.moves[0].turn=[[0, -9], [0.1, -5]]", "begins with -9 and ends with -5")]
    [InlineData("animations/lob.json clips.run.moves[0].turn=[[0.2, 9], [0.1, 9]]", "seconds that rise")]
    [InlineData("animations/lob.json clips.hit.moves[0]={ \"nodes\": [\"plate 1\", \"plate 2\", \"plate 3\"], \"lag\": 4, \"tip\": [[0, 0], [1, 0]] }",
        "ends at 9.0 for the last node")]
    [InlineData("animations/lob.json clips.hit.events.contact=99", "from 0 to the length")]
    [InlineData("animations/lob.json clips.idle.moves[0].nodes=[\"plate1\"]", "Did you mean \"plate 1\"?")]
    [InlineData("anchors 1 tech_title=RightWeaponAnchor; item_model * anchor=1; " + TrudgeWithMallet, "Did you mean \"rightWeaponAnchor\"?", "item_model trudge_mallet")]
    [InlineData("item trudge connected_item=lob; item lob connected_item=trudge", "connected with itself")]
    // The pit and its prey
    [InlineData("quarn_player_level_settings 6 id=99", "Number the rows", "quarn_player_level_settings 99")]
    [InlineData("quarn_player_level_settings 1 scale=1", "needs more than 1")]
    [InlineData("quarn_player_level_settings 1 movement_speed=9", "warning: … at most 3.0")]
    [InlineData("quarn_player_level_settings * points_for_upgrade=9999; quarn_resource moss_m level=4",
        "warning: moss_m needs pit level 4, that is 29997 points", "levels/two_gates.json items.moss_m")]
    [InlineData("quarn_settings 1 camera_vertical_angle=80", "40 to 75")]
    [InlineData("quarn_player_settings 1 scale_time=-1", "scale_time is -1")]
    [InlineData("production_items ember money_type=1", "already")]
    [InlineData("production_items ember money_type=Coins", "No row has money 2", "production_items")]
    [InlineData("quarn_resource moss_m level=9; models/moss_m.json foot=3; quarn_player_level_settings * scale=2", "level is 9, needs 2")]
    [InlineData("models/moss_m.json foot=2", "nobody sees whether it fits")]
    [InlineData("resources_to_spawn * resource=moss_s", "nothing of money RedSphere", "quarn_levels first_ring")]
    [InlineData("resources_to_spawn 1 resource=moss_l", "all scattered moss looks")]
    [InlineData("resources_to_spawn 1 spawner_number=99", "no more itemAreas")]
    [InlineData("resources_to_spawn 1 spaw_area_radius=99", "stays inside")]
    [InlineData("resources_to_spawn 1 spaw_area_radius=0.1; resources_to_spawn 1 amount=5", "only a quarter")]
    [InlineData("resources_to_spawn 1 spaw_area_radius=1.6; resources_to_spawn 1 amount=1; levels/first_ring.json itemAreas[0]=[0, 0]; " +
        "levels/first_ring.json buildings.left=[\"spinner\", 0, 0]", "only a quarter")]
    [InlineData("resources_to_spawn 2 spaw_area_radius=99", "reaches the pit's start")]
    [InlineData("levels/two_gates.json items.moss_x=[]", "no such row")]
    [InlineData("levels/two_gates.json items.moss_m[0]=[98, 0]; models/moss_m.json foot=3; quarn_levels two_gates size_x_max=99", "not inside")]
    [InlineData("levels/two_gates.json items.moss_m=[[80, 0],\n[83.1, 0]]; models/moss_m.json foot=3; quarn_levels two_gates size_x_max=99",
        "is 0.1 from moss_m", "levels/two_gates.json items.moss_m[1]")]
    [InlineData("levels/two_gates.json items.moss_m[0]=[80, 0]; levels/two_gates.json buildings.right=[\"spinner\", 80, 0]; quarn_levels two_gates size_x_max=99",
        "from building \"right\"")]
    [InlineData("levels/first_ring.json pit=[0, 0]; levels/first_ring.json base=[0, 0]", "under the base")]
    // Plots and buildings
    [InlineData("-interactive_objects 206", "Plot 206 has no price", "levels/two_gates.json plots.206")]
    [InlineData("interactive_objects 206 group=last_stand", "levels/last_stand.json has no plot 206")]
    [InlineData("interactive_objects 206 group=first_ring", "the row of group first_ring", "levels/two_gates.json plots.206")]
    [InlineData("interactive_objects 201 money_type=Coins", "money 1 or 2")]
    [InlineData("interactive_objects 201 money_type=Keystone; interactive_objects 201 price=2", "half-paid")]
    [InlineData("interactive_objects 206 price=999; interactive_objects 206 money_type=GreenSphere; levels/two_gates.json plots={ \"206\": [\"wall\", 0, 4.5] }",
        "warning: … cost 999 GreenSphere, more than 85 %")]
    [InlineData("levels/first_ring.json plots.101=[\"lfet\", -4, -1.6]", "Did you mean \"left\"?")]
    [InlineData("levels/first_ring.json plots={ \"101\": [\"left\", -4, -1.6, \"after\", 102] }", "the first plot is open")]
    [InlineData("levels/first_ring.json buildings.left=[\"spiner\", -4, 1.8]", "Did you mean \"spinner\"?")]
    [InlineData("levels/first_ring.json buildings.left=[\"spinner\", -99, 1.8]", "outside the level's rectangle")]
    [InlineData("levels/first_ring.json buildings.left=[\"spinner\", -4, 1.8, \"start\"]; quarn_building_grade * buildings=terrace; " + TwoPlots,
        "can reach grade 3, but a spinner has 0")]
    [InlineData("levels/two_gates.json buildings.right=[\"spinner\", 0, 0]; levels/two_gates.json base=[0, 0]", "overlaps the base")]
    [InlineData("quarn_building_grade 2 level=3", "level is 3, needs 2")]
    [InlineData("quarn_building_grade 1 attack_delay=0.9", "tenths of a second")]
    [InlineData("-models/thumper_2.json", "there is no models/thumper_2.json", "quarn_building_grade 5")]
    [InlineData("models/spinner.json piles=[{ \"shape\": \"disc\", \"radii\": [1], \"thick\": 1 }]", "No pile is the head")]
    // Descriptions
    [InlineData("models/post.json piles[0].radius=[1]", "Did you mean \"radii\"?")]
    [InlineData("models/post.json={ \"piles\": [] }", "\"colours\" is missing")]
    [InlineData("models/moss_s.json foot=\"wide\"", "foot is \"wide\", needs a number")]
    [InlineData("models/post.json piles[0]=null", "null says nothing")]
    [InlineData("models/post.json={ \"colours\": \"own\", \"colours\": \"own\" }", "\"colours\" stands twice")]
    [InlineData("models/base.json piles[0].shape=\"polygon 2\"", "shape is \"polygon 2\"")]
    [InlineData("models/moss_s.json foot=0.01", "the circle around the lowest plate")]
    [InlineData("models/lob.json anchors={}", "lacks \"HPbarAnchor\"")]
    [InlineData("models/moss_s.json piles=[{ \"shape\": \"disc\", \"radii\": [0.4, 0.4, 0.4, 0.4, 0.4, 0.4, 0.4], \"thick\": 0.2 }]", "warning: … 300 at most")]
    [InlineData("levels/first_ring.json base=[-0.3, 0.4, 1]", "a place is [x, z]")]
    [InlineData("models/moss_s.json piles=[{ \"shape\": \"disc\", \"radii\": [0.3], \"thick\": 0.03 }]", "warning: … can wedge")]
    // The interface
    [InlineData("hud_state_element 2 hud_state=empty", "behind the options")]
    [InlineData("-hud_state_element 2", "hidden counter")]
    [InlineData("-hud_state_element 19", "defence_phase does not show quest_panel")]
    [InlineData("-hud_state_element 21", "defence_phase does not show settings_button")]
    [InlineData("hud_state_element 8 hud_state=win_defeat", "pay a reward twice")]
    [InlineData("hud_state idle stat_title=", "stat_title is empty")]
    [InlineData("windows result hud_state=idle", "id 45")]
    [InlineData("windows start full_screen=1", "stays in view")]
    [InlineData("money Coins hide_before_receive=1", "empty panel")]
    [InlineData("money Coins icon=starter; sprites starter atlas=0", "an icon of the atlas")]
    [InlineData("money Coins text_color=#6B4A00", "hex digits")]
    [InlineData("common_ads_settings 1 ads_tickets=Coins", "for nothing else")]
    [InlineData("sprites coin file_path=cion", "Did you mean \"coin\"?")]
    [InlineData("sprites coin atlas=0", "bundle is empty")]
    // The shop and its rewards
    [InlineData("shop_item_label * shop_item=coins_handful", "Take another index", "shop_item_label 2")]
    [InlineData("shop_item_price * shop_item=coins_handful", "one price at most", "shop_item_price 2")]
    [InlineData("shop_item_price 2 shop_item=no_ads", "Keep one way to pay")]
    [InlineData("shop_item_inapps * inapp=coins_purse", "buys one item", "shop_item_inapps 2")]
    [InlineData("shop_item_inapps 2 index=99", "pays for nothing")]
    [InlineData("-bonus_elements 8", "the player gets nothing", "shop_item_bonuses 8")]
    [InlineData("shop_items no_ads subscription=1", "when a subscription ends")]
    [InlineData("shop_inner_items * index=1", "A place shows one item", "shop_inner_items 2")]
    [InlineData("shop_inner_items * shop_item=gift", "one place in the shop", "shop_inner_items 2")]
    [InlineData("money_batch_element 1 money_batch=1", "for_ads is 1", "money_batch watch an ad")]
    [InlineData("money_batch_element * money_batch=50 coins; shop_item_price * price=300 coins", "holds no money", "money_batch 300 coins")]
    [InlineData("shop_inner_items 2 index=99", "no other cell")]
    [InlineData("shop_items gift prefab_name=Wide", "Take Item or WideItem")]
    [InlineData("hud_state_element 24 ui_element=PURCHASE_COMPLETE", "without a purchase")]
    [InlineData("shop_item_timer * till_reset=0; shop_item_timer * timer=0", "lock the free item", "money_batch free")]
    [InlineData("shop_item_inapps 4 timer=60; conditions * object_id=99", "stays for ever")]
    [InlineData("shop_inner_items 2 shop_item=gift; shop_item_price * price=watch an ad", "paid with an ad")]
    [InlineData("shop_inner_items 2 shop_item=no_ads", "shows no ads")]
    [InlineData("shop_inner_items 2 shop_item=starter; bonus_elements 6 type=bonus; bonus_elements 6 object=4", "gives tickets")]
    [InlineData("inapps * appstore_id=starter", "already", "inapps starter")]
    [InlineData("inapps no_ads appstore_id=no_adverts", "warning: … resources/TestStoreProducts.json")]
    [InlineData("inapps no_ads appstore_id=quiet; resources/TestStoreProducts.json Products=[{ \"Id\": \"quiet\", \"PriceText\": \"\" }]", "warning: … shows no price")]
    [InlineData("inapps no_ads product_type=non-consumable", "consumable or nonconsumable")]
    [InlineData("ad_booster_cells * multiplier=2", "by their multipliers", "ad_booster_cells 2")]
    [InlineData("bonus_elements 1 object=Coins", "Write the number")]
    [InlineData("bonus_elements 1 bag=1", "shuffle bags")]
    [InlineData("bonus_elements 1 value=", "value is empty, needs more than 0")]
    [InlineData("bonus_elements 6 type=bonus; bonus_elements 6 object=6", "holds itself", "bonus starter")]
    [InlineData("bonus_elements 6 weight=2; bonus_elements 5 bonus=starter; bonus_elements 5 type=bonus; bonus_elements 5 object=1", "beside a nested bonus")]
    [InlineData("condition_types has money object_type=", "object_type is empty")]
    [InlineData("conditions 1 condition_type=offer bought", "never changes")]
    [InlineData("bonus_elements 6 weight=2; bonus_elements 6 bonus=starter", "1 or more", "bonus starter")]
    [InlineData("conditions 1 status=0; conditions 1 status_max=0; condition_types has money comparison_type_max=0", "nothing is less than 0")]
    // Reports, settings, sounds
    [InlineData("exceptions 1 title=RUNTIME_ERROR; exceptions 2 title=CONTENT_CORRUPT_GRAPHICS", "under id 1")]
    [InlineData("exceptions 21 view_mode=2", "0 or 1")]
    [InlineData("exceptions 21 message_color=red", "hex digits")]
    [InlineData("exceptions 8 view_mode=1", "never ends")]
    [InlineData("exceptions 2 pass=3; exceptions 3 pass=2", "pass the report back")]
    [InlineData("settings AutoSaveInterval value=60", "Write 5.")]
    [InlineData("settings Money_CollectRange value=\"1,5\"", "as 15")]
    [InlineData("settings AutoSaveInterval id=ButtonSound", "already", "settings ButtonSound")]
    [InlineData("sound_groups_sounds * sound_group=swallow", "It has no sound", "sound_groups pay")]
    [InlineData("sound_groups_sounds * sound_group=swallow; sound_groups_sounds * sound=swallow_a", "already", "sound_groups_sounds 2")]
    [InlineData("inapps coins_purse product_type=nonconsumable; shop_items coins_purse consumable=1; shop_item_inapps 1 shop_item=coins_purse; shop_item_inapps 1 inapp=coins_purse", "sells any other product once")]
    // Texts
    [InlineData("texts.csv quarn_cargo en=%amont%; lang_settings 1 tech_title=en", "en is \"%amont%\", but the game fills no %amont%. Did you mean \"%amount%\"?")]
    [InlineData("texts.csv quarn_cargo en=%count%; lang_settings 1 tech_title=en", "the game fills no %count%")]
    [InlineData("texts.csv Quarn_Back key=Quarn_Bakc", "asks for Quarn_Back, which is missing. Rename Quarn_Bakc", "texts.csv Quarn_Bakc")]
    [InlineData("texts.csv Quarn_Back ru=", "Quarn_Back: ru is \"\"")]
    [InlineData("texts.csv money.title.Ticket key=money.title.3", "already", "texts.csv money.title.3")]
    [InlineData("texts.csv money.title.Coins key=money.title.Coin", "Did you mean \"money.title.Coins\"?", "texts.csv money.title.Coin")]
    [InlineData("exceptions 21 view_mode=1; -texts.csv exceptions.message.21", "Add the key exceptions.message.21")]
    [InlineData("texts.csv quarn_cargo ru=%amont%; texts.csv quarn_cargo en=%amount%; lang_settings 1 tech_title=en; lang_settings 2 tech_title=ru", "the placeholders of the first language: %amount%")]
    [InlineData("texts.csv Quarn_Back ru=<b>Назад", "Add </b>")]
    [InlineData("texts.csv Quarn_Back ru=<i>Назад</i>", "players would read <i>")]
    [InlineData("texts.csv Quarn_Back ru=戻る", "the font has no \"戻\"")]
    [InlineData("texts.csv Quarn_Back ru=file:///etc", "only web pages")]
    [InlineData("lang_settings 2 tech_title=eo", "eo: tech_title is \"eo\", needs a language that resources/LangIdMap.asset supports")]
    [InlineData("lang_settings 2 tilte=日本語", "ru: tilte is \"日本語\", but the font has no \"日\"")]
    [InlineData("lang_settings 2 tech_title=eo", "no column \"eo\"", "texts.csv")]
    [InlineData("-lang_settings 2; lang_settings 1 tech_title=en", "\"ru\"")]
    [InlineData("resources/LangIdMap.asset fields.map=[{ \"supported\": true, \"byDefault\": true }, { \"supported\": true, \"byDefault\": true }]", "2 supported languages are byDefault")]
    [InlineData("resources/LangIdMap.asset fields.map=[{ \"supported\": true }, { \"byDefault\": true }]", "0 supported languages are byDefault")]
    public void ABadValueIsNamedWhereItStands(string change, string words, string? place = null)
    {
        // Changes apply from left to right, and each one sees the result of those before it. So
        // "quarn_levels * is_active=0" followed by "quarn_levels first_ring is_active=1" leaves
        // one active level, while the reverse order would leave none. A new copy for each case
        // keeps the mistakes apart; the shipped files are read from disk only once, and an edit
        // replaces a file's bytes in the copy without touching the shared ones.
        var content = new ContentCopy().Change(change);
        content.AssertTold(content.Check(), words, place ?? change);
    }

    /// <summary>
    /// Values near a limit, or beside a faulty neighbour, that must not bring the given message;
    /// other messages are allowed. In the second case 0.8 of the scale 1.52 is 1.216, which two
    /// decimals show as 1.22, so a size of 1.22 must not be told that it needs at most 1.22. In the
    /// third, the radius 3 belongs to the agent of flanker alone, and trudge with its walker of 0.4
    /// must not be measured by it.
    /// </summary>
    [Theory]
    [InlineData("quarn_quest_settings 21 quest_type=kill; quarn_quest_settings 21 complete_value=1; quarn_enemy_spawner_settings 2 start_quest_id=0; " +
        "quarn_enemy_spawner_settings 2 enemy_level=1; quarn_enemy_spawner_settings 2 spawn_time=9; quarn_enemy_spawner_settings 2 spawn_time_step=1", "its spawners bring")]
    [InlineData("quarn_player_level_settings 1 scale=1.52; quarn_enemy_parameters 1 enemy_level=2; quarn_enemy_parameters 1 size=1.22", "size is 1.22, needs at most 1.22")]
    [InlineData("tables/nav_mesh_agent.csv=key,id,radius\nwalker,1,0.4\nwide,2,3; quarn_mobs flanker nav_mesh_agent=wide", "trudge 1: attack_distance")]
    public void HonestWorkIsNotRefused(string change, string words) => Assert.DoesNotContain(new ContentCopy().Change(change).Check(), problem => problem.Text.Contains(words));

    /// <summary>
    /// One unreadable source could bring a flood of messages, as when a table without a usable
    /// header leaves all links to its rows open. Each case demands a single message, the one about
    /// the cause. The semicolons in "id;level" survive because Change parts its input only at a
    /// semicolon followed by a space. When row 202 takes the id 201, the place has to be
    /// "interactive_objects 201", and the later of the two rows is meant.
    /// </summary>
    [Theory]
    [InlineData("tables/resources_to_spawn.csv=id;level", "error: … parted by \";\"")]
    [InlineData("tables/quarn_resource.csv=key;id", "error: … parted by \";\"")]
    [InlineData("resources_to_spawn 1 amount=8,5", "error: … decimal point")]
    [InlineData("production_items moss bundle=mos_s", "error: … Did you mean \"moss_s\"?")]
    [InlineData("inapps coins_purse product_type=consumabel", "error: … consumable or nonconsumable")]
    [InlineData("resources_to_spawn 1 resource=mos_s", "error: … Did you mean \"moss_s\"?")]
    [InlineData("interactive_objects 202 id=201", "error: … id is 201", "interactive_objects 201")]
    [InlineData("quarn_levels two_gates id=1", "error: … id is 1")]
    [InlineData("tables/resources_to_spawn.csv=id,amuont", "error: … Did you mean \"amount\"?")]
    [InlineData("tables/quarn_resource.csv=kye,id", "error: … Did you mean \"key\"?")]
    [InlineData("interface/theme.json colours.paper=\"F7F4F\"", "error: … is no colour")]
    [InlineData("interface/theme.json shapes.radius=\"32\"", "error: … needs a whole number")]
    [InlineData("resources/TestStoreProducts.json={ \"Products\": [{} {}] }", "error: … missing comma")]
    [InlineData("resources/LocalPatch.json={\"money\": {\"1\" {}}}", "error: … cannot be read")]
    public void ASourceThatCannotBeReadIsToldWithoutItsFollowUps(string change, string words, string? place = null)
    {
        var content = new ContentCopy().Change(change);
        // Make instead of Check, because follow-up messages could also come from the steps that
        // turn the sources into products.
        var problems = Package.Make(content.Files).Problems.Sorted.ToArray();
        // Stands before the count because on failure it prints all messages, which tells more than
        // a wrong number.
        content.AssertTold(problems, words, place ?? change);
        // A second message here is a follow-up: some rule or step went on working with a source
        // that had already been reported as unreadable.
        Assert.Single(problems);
    }

    /// <summary>
    /// A file that is not UTF-8 has to be reported as such, instead of having its letters silently
    /// replaced by others.
    /// </summary>
    [Fact]
    public void AFileInAnotherEncodingIsRefused()
    {
        // Latin-1 stores é as the single byte E9. In UTF-8 that byte opens a sequence of three,
        // but a quotation mark follows it here, so the bytes cannot be decoded. The dictionary
        // holds no other file, which keeps unrelated content out of the result.
        var sources = new Sources(new SourceFiles(new Dictionary<string, byte[]> { ["release.json"] = Encoding.Latin1.GetBytes("{ \"deploy\": \"é\" }") }));
        // Read for its effect only: asking for the release makes Sources read the file and record
        // the problem. Without this line the list below would be empty.
        _ = sources.Release;
        Assert.Contains("UTF-8", Assert.Single(sources.Problems.All).Text);
    }

    /// <summary>
    /// The picture has valid shapes, yet none of them falls inside the visible box, so looking only
    /// for the presence of shapes would let it pass.
    /// </summary>
    [Fact]
    public void AnIconThatDrawsOnlyBesideItsViewBoxIsRefused()
    {
        // The box spans y from 0 to 4, and the bar spans y from -2 to 0, so it ends exactly where
        // the box begins. The box is wide on purpose: fitted into a square of 32 and centred, it
        // is scaled by 4 to 32 × 16 and leaves 8 free above. The bar would fill just that strip if
        // drawing were not cut off at the box.
        byte[] wide = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 4"><rect y="-2" width="8" height="2" /></svg>"""u8.ToArray();
        var sources = new Sources(new SourceFiles(new Dictionary<string, byte[]> { ["icon.svg"] = wide }));
        // A refused icon gives null and no exception; the reason is left in the problems of the
        // same Sources, which the next line reads.
        Assert.Null(SvgPicture.Draw(sources, "icon.svg", 32));
        Assert.Contains("nothing to see", Assert.Single(sources.Problems.All).Text);
    }

    /// <summary>
    /// Whoever reads the list from the top should meet what stops the build first, so the sorted
    /// problems put errors in front of warnings.
    /// </summary>
    [Fact]
    public void ErrorsComeBeforeAdvice()
    {
        // The speed brings a warning and the save interval an error. The warning is planted first,
        // so keeping the order of the changes would not satisfy the assertion.
        var problems = new ContentCopy().Change("nav_mesh_agent walker speed=99; settings AutoSaveInterval value=60").Check();
        // Looks at the two ends of the list only. They can differ in this way only if both kinds
        // are present, so the test also fails when one of the two mistakes is no longer found.
        Assert.Equal((false, true), (problems[0].IsAdvice, problems[^1].IsAdvice));
    }

    /// <summary>
    /// A mistake in one file must not hide those in others, or a content author would need ten runs
    /// to learn of ten mistakes. The sources span tables, texts, JSON descriptions, an icon and the
    /// release settings, so several kinds of readers have to carry on after a failure.
    /// </summary>
    [Fact]
    public void TenMistakesInTenFilesGiveTenMessagesInOneRun()
    {
        // Each entry serves twice, as the change to plant and as the source of the expected word.
        // So the faulty value has to be one that the message repeats. Keep one entry per file, and
        // no "; " within an entry, since the entries are joined with it below.
        string[] changes =
        [
            "effects/built.json bursts[0].from=\"rnig\"", "icons/coin.svg=<svq>", "levels/two_gates.json pit=\"nrth\"", "models/post.json colours=\"onw\"",
            "release.json deploy=\"1.x\"", "interactive_objects 203 price=-5", "quarn_enemy_parameters 1 attack_delay=1,5", "quarn_enemy_spawner_settings 1 mob=lbo",
            "quarn_quest_settings 22 complete_value=many", "texts.csv quarn_cargo ru=%ammount%",
        ];
        var content = new ContentCopy().Change(string.Join("; ", changes));

        var problems = Package.Make(content.Files).Problems.Sorted.ToArray();

        // The count is compared by hand so that a failure lists the messages; a plain comparison
        // of numbers would not show which one is missing or too many.
        Assert.True(problems.Length == changes.Length, string.Join('\n', problems.AsEnumerable()));
        // The expected word is what follows the "=", without quotes and angle brackets: "rnig"
        // gives rnig, and <svq> gives svq. The ten places lie in ten different files, so one
        // message cannot serve two changes. Together with the count this proves that each mistake
        // is told exactly once.
        Assert.All(changes, change => content.AssertTold(problems, change.Split('=')[1].Trim('"', '<', '>'), change));
    }

    /// <summary>
    /// Copying a level is a natural way to begin a new one. The messages should then list what the
    /// copy still needs, while two_gates, whose data it repeats, stays free of them.
    /// </summary>
    [Fact]
    public void ACopiedLevelIsAskedForWhatItLacksAndNoOtherIsBlamed()
    {
        var content = new ContentCopy();
        // Written through the indexer because Change can edit members of a JSON file but cannot
        // copy one file to another.
        content["levels/copy.json"] = content["levels/two_gates.json"];
        // Change cannot add a row, so the table's text is extended directly. The dot in the
        // pattern does not match a line feed, so the match is the first single line that mentions
        // two_gates, and each mention in it becomes "copy". The leading line feed keeps the new
        // row apart from the last one if the table does not end with a line break.
        content["tables/quarn_levels.csv"] += "\n" + Regex.Match(content["tables/quarn_levels.csv"], ".*two_gates.*").Value.Replace("two_gates", "copy");
        // The copied row still carries the id of two_gates, so it needs one of its own, or a
        // message about the double id would join the five expected ones. The level is inactive and
        // is asked for what it lacks all the same. The enemy point at [0, 99] is the one mistake
        // planted in the level itself.
        content.Change("quarn_levels copy id=99; quarn_levels copy is_active=0; levels/copy.json enemyPoints=[[0, 99]]");

        // In the order of the files in which the messages stand, because they are compared pair by
        // pair below. The first belongs to the level's JSON file, ahead of those for the tables.
        string[] wanted = ["off the floor", "add it to tables/interactive_objects_group.csv", "no quest", "money GreenSphere", "money RedSphere"];
        // Ordinal comparison gives the same order of files in any culture. OrderBy is stable, so
        // within one file the order from Sorted remains; the two messages about money rely on that
        // if they share a file.
        var problems = Package.Make(content.Files).Problems.Sorted.OrderBy(problem => problem.File, StringComparer.Ordinal).ToArray();

        // Has to come before the pairs are compared: Zip stops at the shorter list and would pass
        // over a sixth message, such as one that blames two_gates.
        Assert.True(problems.Length == wanted.Length, string.Join('\n', problems.AsEnumerable()));
        Assert.All(wanted.Zip(problems), pair => Assert.Contains(pair.First, pair.Second.Text));
    }

    /// <summary>
    /// An author may delete or not yet have written any table or description. The rules then have
    /// to go on with what is there, so the test fails only if one of them throws.
    /// </summary>
    [Fact]
    public void NoRuleCountsOnAFileBeingThere()
    {
        // Takes away one file at a time from a fresh copy, so each run lacks exactly that file.
        // The leading "-" without a row name removes the file as a whole. The problems returned by
        // Check are dropped on purpose, since a missing file may rightly be reported.
        foreach (string file in new ContentCopy().Files.Paths.Where(path => path.EndsWith(".csv") || path.EndsWith(".json")))
            new ContentCopy().Change("-" + file).Check();
    }
}
