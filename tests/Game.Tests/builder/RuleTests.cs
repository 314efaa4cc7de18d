using Quarn.ContentBuilder.Pipeline;

namespace Quarn.Game.Tests.Builder;

/// <summary>The shipped value is each rule's good one.</summary>
public sealed class RuleTests
{
    [Fact]
    public void TheShippedContentHasNoProblemAndGetsNoAdvice() => Assert.Empty(Package.Make(new ContentCopy().Files).Problems.All);

    [Theory]
    // Files, cells and links
    [InlineData("tables/mony.csv||id", "mony.csv(1): error", "Did you mean \"money.csv\"?")]
    [InlineData("money Coins srot=1", "money.csv(1): error", "Did you mean \"sort\"?")]
    [InlineData("money Ticket id=3", "money.csv(5): error", "id is 3, needs more than 3")]
    [InlineData("settings ButtonSound ref_id=0", "settings.csv(3)", "ref_id is 0")]
    [InlineData("money Ticket key=Coins", "money.csv(5)", "stands in line 4 already")]
    [InlineData("sound_groups pay avoid_overlay=2", "sound_groups.csv(4)", "needs 0 or 1")]
    [InlineData("quarn_enemy_parameters 1 size=NaN", "parameters.csv(2)", "size is \"NaN\", needs a number")]
    [InlineData("quarn_enemy_parameters 1 health=2.5", "parameters.csv(2)", "needs a whole number")]
    [InlineData("quarn_enemy_parameters 1 size=0,8", "parameters.csv(2)", "decimal point, not a comma")]
    [InlineData("quarn_enemy_parameters 1 size=\"0,8\"", "parameters.csv(2)", "decimal point")]
    [InlineData("quarn_enemy_parameters 2 size=\"0.8", "parameters.csv(3)", "A quote is not closed")]
    [InlineData("quarn_enemy_spawner_settings 1 mob=trugde", "spawner_settings.csv(2)", "Did you mean \"trudge\"?")]
    [InlineData("quarn_mob_items 1 item=0", "quarn_mob_items.csv(2)", "item is empty")]
    [InlineData("music calm sound=", "music.csv(2)", "sound is empty")]
    [InlineData("effects built bundle=biult", "effects.csv(4)", "there is no effects/biult.json. Did you mean \"built\"?")]
    [InlineData("effects built bundle=../built", "effects.csv(4)", "may hold only a to z")]
    [InlineData("production_items moss bundle=", "production_items.csv(2)", "bundle is empty")]
    // Rows that the game knows
    [InlineData("-tables/shop_settings.csv", "shop_settings.csv(1)", "no row with id 1")]
    [InlineData("mob_types range id=3", "mob_types.csv(3)", "id is 3, needs 2")]
    [InlineData("stat_events -fps", "stat_events.csv(1)", "no row with id 37")]
    [InlineData("game_settings 7 tech_title=vibraton", "game_settings.csv(8)", "needs \"vibration\"")]
    [InlineData("ui_element +90,SHOP,0", "ui_element.csv(", "already")]
    // Levels and quests
    [InlineData("quarn_levels three_winds order=50", "quarn_levels.csv(4)", "Write 2.")]
    [InlineData("quarn_levels three_winds order=1", "quarn_levels.csv(4)", "Write 2.")]
    [InlineData("quarn_levels * is_active=0; quarn_levels first_ring is_active=1", "quarn_levels.csv(1)", "No active level is left")]
    [InlineData("quarn_levels first_ring size_x_max=-8", "quarn_levels.csv(2)", "twice the pit's largest scale")]
    [InlineData("quarn_levels +late,90,50,0,0,two_gates,0,-18,18,-22,22", "quarn_levels.csv(", "late: It has no quest")]
    [InlineData("levels/three_winds.json|\"pit\": [0, -3]|\"pit\": [0, 2.55]", "three_winds.json(1): warning", "the base hides it")]
    [InlineData("levels/three_winds.json|\"pit\": [0, -3]|\"pit\": [-18.9, 22.9]; resources_to_spawn 17 amount=0", "three_winds.json(2): warning", "things that fit")]
    [InlineData("quarn_quest_settings 21 complete_value=0", "quest_settings.csv(5)", "needs more than 0")]
    [InlineData("quarn_quest_type +dance,90; quarn_quest_settings 21 quest_type=dance", "quest_settings.csv(5)", "from 1 to 6")]
    [InlineData("quarn_quest_settings 11 quest_type=prepare", "quarn_levels.csv(2)", "the tutorial needs 9")]
    [InlineData("quarn_quest_settings 11 level=two_gates", "quest_settings.csv(4)", "start the tutorial's steps")]
    [InlineData("quarn_quest_settings 21 quest_type=wait", "quest_settings.csv(5)", "never counts")]
    [InlineData("quarn_quest_settings 41 complete_value=50", "quest_settings.csv(14)", "the level holds")]
    [InlineData("resources_to_spawn 3 amount=1", "quest_settings.csv(2)", "the tutorial can stall")]
    [InlineData("resources_to_spawn 1 amount=4", "quest_settings.csv(2)", "plots cost 10, and the level holds 9")]
    [InlineData("quarn_quest_settings 33 complete_value=50", "quest_settings.csv(11)", "enemies of level 1")]
    [InlineData("quarn_quest_settings 10 complete_value=3", "quest_settings.csv(3)", "at most 2, the plots")]
    [InlineData("interactive_objects 401 price=16; interactive_objects 402 price=16; interactive_objects 403 price=16; quarn_quest_settings 42 complete_value=4", "quest_settings.csv(15)", "twice the price")]
    [InlineData("quarn_settings 1 max_resources_capacity=20", "quest_settings.csv(15)", "could be wasted")]
    [InlineData("interactive_objects 101 price=2", "interactive_objects.csv(2)", "what quest 9 collects")]
    [InlineData("interactive_objects 101 price=80", "quest_settings.csv(3): error", "cannot be finished")]
    // Enemies
    [InlineData("quarn_enemy_spawner_settings 1 mob=flanker; behaviours/flanker.json|\"speed\": 1|\"speed\": 4", "spawner_settings.csv(2): warning", "runs away from a pit")]
    [InlineData("quarn_levels first_ring size_x_min=1", "quarn_levels.csv(2)", "has to hold the point [0, 0]")]
    [InlineData("quarn_quest_settings 24 quest_type=build", "quest_settings.csv(8)", "a level's last quest")]
    [InlineData("quarn_enemy_spawner_settings 1 spawner_number=1", "spawner_settings.csv(2)", "no more enemyPoints")]
    [InlineData("quarn_enemy_spawner_settings 1 spawn_time=0", "spawner_settings.csv(2)", "spawn_time is 0")]
    [InlineData("quarn_enemy_spawner_settings 2 start_quest_id=21", "spawner_settings.csv(3)", "Take one of 0, 22, 23, 24.")]
    [InlineData("quarn_enemy_spawner_settings 2 start_quest_id=32", "spawner_settings.csv(3)", "a quest of two_gates")]
    [InlineData("quarn_enemy_spawner_settings 1 enemy_level=7", "spawner_settings.csv(2)", "has in quarn_enemy_parameters")]
    [InlineData("levels/first_ring.json|[[2, 15]]|[[2, 13]]", "first_ring.json(1)", "inside the level's rectangle (quarn_levels: x from -12 to 12, z from -14 to 14)")]
    [InlineData("quarn_enemy_spawner_settings -1", "quest_settings.csv(4): warning", "no enemy has come")]
    [InlineData("quarn_enemy_parameters 2 enemy_level=1; quarn_enemy_parameters 2 enemy=1", "parameters.csv(3)", "stands in line 2 already")]
    [InlineData("quarn_enemy_parameters 3 enemy_level=70", "parameters.csv(4)", "a level of the pit")]
    [InlineData("quarn_enemy_parameters 1 size=0.81", "parameters.csv(2)", "at most 0.8")]
    [InlineData("quarn_enemy_parameters 1 damage=0", "parameters.csv(2)", "damage is 0")]
    [InlineData("quarn_enemy_parameters 1 attack_distance=1.8", "content/tables/quarn_enemy_parameters.csv(2): error: trudge 1: ",
        "attack_distance is 1.8, needs more than 2.0 (base 1.5 + agent 0.4, divided by 0.95). Raise it, or make the base narrower.")]
    [InlineData("nav_mesh_agent walker stopping_distance=0.5", "nav_mesh_agent.csv(2)", "out of reach")]
    [InlineData("nav_mesh_agent walker speed=9", "nav_mesh_agent.csv(2): warning", "runs away from the pit")]
    [InlineData("slots weapon rig=1", "slots.csv(3)", "One slot is the rig")]
    [InlineData("quarn_mob_items -1", "quarn_mobs.csv(2)", "0 items in the slot of the rig")]
    [InlineData("item trudge model_id=0", "item.csv(2)", "cannot be seen")]
    [InlineData("item trudge_mallet animation=lob", "quarn_mobs.csv(2)", "a second replaces the first")]
    [InlineData("animations lob root_motion=0", "animations.csv(3)", "runs on the spot")]
    [InlineData("nav_mesh_agent walker speed=2", "nav_mesh_agent.csv(2): warning", "should be 2.4, the rootSpeed of \"run\"")]
    [InlineData("animations/lob.json|\"hit\"|\"throw\"", "animations/lob.json(3)", "The clip \"hit\" is missing")]
    [InlineData("animations/lob.json|\"rootSpeed\": 2.4|\"rootSpeed\": 0", "animations/lob.json(11)", "runs on the spot")]
    [InlineData("animations/lob.json|\"length\": 3, \"loops\": true|\"length\": 3", "animations/lob.json(4)", "or the figure freezes")]
    [InlineData("animations/lob.json|[0.8, -9]|[0.8, -5]", "animations/lob.json(15)", "begins with -9 and ends with -5")]
    [InlineData("animations/lob.json|[0.4, 9]|[0.9, 9]", "animations/lob.json(15)", "seconds that rise")]
    [InlineData("animations/lob.json|\"lag\": 0.01|\"lag\": 0.02", "animations/lob.json(21)", "ends at 0.38 for the last node")]
    [InlineData("animations/lob.json|\"contact\": 0.1|\"contact\": 1", "animations/lob.json(19)", "from 0 to the length")]
    [InlineData("animations/lob.json|[\"plate 1\"]|[\"plate1\"]", "animations/lob.json(5)", "Did you mean \"plate 1\"?")]
    [InlineData("anchors 1 tech_title=RightWeaponAnchor; item_model trudge_mallet anchor=1; item_model lob_spoon anchor=1", "item_model.csv(3)", "Did you mean \"rightWeaponAnchor\"?")]
    [InlineData("item trudge connected_item=lob; item lob connected_item=trudge", "item.csv(2)", "connected with itself")]
    // The pit and its prey
    [InlineData("quarn_player_level_settings 6 id=7", "level_settings.csv(7)", "Number the rows")]
    [InlineData("quarn_player_level_settings 1 scale=1", "level_settings.csv(2)", "needs more than 1")]
    [InlineData("quarn_player_level_settings 1 movement_speed=9", "level_settings.csv(2): warning", "at most 3.0")]
    [InlineData("quarn_player_level_settings 1 points_for_upgrade=900", "two_gates.json(7): warning", "moss_m needs pit level 3")]
    [InlineData("quarn_settings 1 camera_vertical_angle=80", "quarn_settings.csv(2)", "40 to 75")]
    [InlineData("quarn_player_settings 1 scale_time=-1", "player_settings.csv(2)", "scale_time is -1")]
    [InlineData("production_items ember money_type=1", "production_items.csv(3)", "already")]
    [InlineData("production_items ember money_type=Coins", "production_items.csv(1)", "No row has money 2")]
    [InlineData("quarn_resource moss_m level=2", "quarn_resource.csv(3)", "level is 2, needs 3")]
    [InlineData("models/moss_m.json|\"foot\": 2.65|\"foot\": 2.5", "moss_m.json(2)", "nobody sees whether it fits")]
    [InlineData("resources_to_spawn -3", "quarn_levels.csv(2)", "nothing of money RedSphere")]
    [InlineData("resources_to_spawn 1 resource=moss_m", "to_spawn.csv(2)", "a small size")]
    [InlineData("resources_to_spawn 1 spawner_number=40", "to_spawn.csv(2)", "no more itemAreas")]
    [InlineData("resources_to_spawn 1 spaw_area_radius=7", "to_spawn.csv(2)", "stays inside")]
    [InlineData("resources_to_spawn 13 amount=14", "to_spawn.csv(14)", "only a quarter")]
    [InlineData("resources_to_spawn 2 spaw_area_radius=4.5", "to_spawn.csv(3)", "reaches the pit's start")]
    [InlineData("levels/two_gates.json|\"moss_m\"|\"moss_x\"", "two_gates.json(7)", "no such row")]
    [InlineData("levels/two_gates.json|[-12, -20]|[-17.5, -20]", "two_gates.json(7)", "not inside")]
    [InlineData("levels/two_gates.json|[-12, -20]|[-12, -20],\n[-9.2, -20]", "two_gates.json(8)", "is 0.15 from moss_m")]
    [InlineData("levels/two_gates.json|[-12, -20]|[6, 2]", "two_gates.json(7)", "from building \"right\"")]
    [InlineData("levels/first_ring.json|[-3, -8.6]|[0, -1]", "first_ring.json(1)", "under the base")]
    // Plots and buildings
    [InlineData("interactive_objects -206", "two_gates.json(5)", "Plot 206 has no price")]
    [InlineData("interactive_objects +9999,last_stand,1,4", "interactive_objects.csv(", "has no plot 9999")]
    [InlineData("interactive_objects 206 group=first_ring", "two_gates.json(5)", "the row of group first_ring")]
    [InlineData("interactive_objects 201 money_type=Coins", "interactive_objects.csv(4)", "money 1 or 2")]
    [InlineData("interactive_objects 201 money_type=Keystone", "interactive_objects.csv(4)", "half-paid")]
    [InlineData("interactive_objects 206 price=60", "interactive_objects.csv(9): warning", "more than 85 %")]
    [InlineData("levels/first_ring.json|[\"left\", -4|[\"lfet\", -4", "first_ring.json(3)", "Did you mean \"left\"?")]
    [InlineData("levels/first_ring.json|[\"left\", -4, -1.6]|[\"left\", -4, -1.6, \"after\", 102]", "first_ring.json(3)", "the first plot is open")]
    [InlineData("levels/first_ring.json|\"spinner\"|\"spiner\"", "first_ring.json(2)", "Did you mean \"spinner\"?")]
    [InlineData("levels/first_ring.json|\"spinner\", -4|\"spinner\", -40", "first_ring.json(2)", "outside the level's rectangle")]
    [InlineData("quarn_building_grade -3", "three_winds.json(3)", "can reach grade 3")]
    [InlineData("quarn_building_grade 2 level=3", "building_grade.csv(3)", "level is 3, needs 2")]
    [InlineData("quarn_building_grade 1 attack_delay=0.9", "building_grade.csv(2)", "tenths of a second")]
    [InlineData("-models/thumper_2.json", "building_grade.csv(6)", "there is no models/thumper_2.json")]
    [InlineData("models/spinner.json|\"head\"|\"hat\"; models/spinner.json|\"head\"|\"hat\"", "spinner.json(3)", "No pile is the head")]
    // Descriptions
    [InlineData("models/post.json|\"radii\"|\"radius\"", "post.json(3)", "Did you mean \"radii\"?")]
    [InlineData("models/post.json|\"colours\": \"own\",|", "post.json(", "\"colours\" is missing")]
    [InlineData("models/moss_s.json|0.9|\"wide\"", "moss_s.json(2)", "foot is \"wide\", needs a number")]
    [InlineData("models/post.json|\"piles\": [|\"piles\": [null, ", "post.json(3)", "null")]
    [InlineData("models/base.json|polygon 6|polygon 2", "base.json(5)", "shape is \"polygon 2\"")]
    [InlineData("models/moss_s.json|[0.33,|[0.6,", "moss_s.json(2)", "the circle around the lowest plate")]
    [InlineData("models/lob.json|HPbarAnchor|HPBarAnchor", "lob.json(4)", "lacks \"HPbarAnchor\"")]
    [InlineData("models/moss_s.json|[0.33,|[0.4, 0.4, 0.4, 0.4, 0.4,", "moss_s.json(3): warning", "300 at most")]
    [InlineData("levels/first_ring.json|[-0.3, 0.4]|[-0.3, 0.4, 1]", "first_ring.json(1)", "a place is [x, z]")]
    [InlineData("models/moss_s.json|\"thick\": 0.2|\"thick\": 0.03", "moss_s.json(3): warning", "can wedge")]
    // The interface
    [InlineData("hud_state_element 1 hud_state=empty", "state_element.csv(2)", "behind the options")]
    [InlineData("hud_state_element -2", "state_element.csv(1)", "hidden counter")]
    [InlineData("hud_state_element -19", "state_element.csv(1)", "defence_phase does not show quest_panel")]
    [InlineData("hud_state_element 8 hud_state=win_defeat", "state_element.csv(9)", "pay a reward twice")]
    [InlineData("hud_state idle stat_title=", "hud_state.csv(3)", "stat_title is empty")]
    [InlineData("windows result hud_state=idle", "windows.csv(4)", "id 45")]
    [InlineData("windows start full_screen=1", "windows.csv(2)", "stays in view")]
    [InlineData("money Coins hide_before_receive=1", "money.csv(4)", "empty panel")]
    [InlineData("money Coins icon=starter", "money.csv(4)", "an icon of the atlas")]
    [InlineData("money Coins text_color=#6B4A00", "money.csv(4)", "hex digits")]
    [InlineData("common_ads_settings 1 ads_tickets=Coins", "ads_settings.csv(2)", "for nothing else")]
    [InlineData("sprites coin file_path=coins", "sprites.csv(4)", "Did you mean \"coin\"?")]
    [InlineData("sprites coin atlas=0", "sprites.csv(4)", "bundle is empty")]
    // The shop and its rewards
    [InlineData("shop_item_label 2 shop_item=coins_handful", "item_label.csv(3)", "Take another index")]
    [InlineData("shop_item_price 2 shop_item=coins_handful", "item_price.csv(3)", "one price at most")]
    [InlineData("shop_item_price 2 shop_item=no_ads", "item_price.csv(3)", "Keep one way to pay")]
    [InlineData("shop_item_inapps 2 inapp=coins_purse", "item_inapps.csv(3)", "buys one item")]
    [InlineData("shop_item_inapps 2 index=1", "item_inapps.csv(3)", "pays for nothing")]
    [InlineData("shop_items no_ads subscription=1", "shop_items.csv(6)", "when a subscription ends")]
    [InlineData("shop_inner_items 2 index=1", "inner_items.csv(3)", "A place shows one item")]
    [InlineData("shop_inner_items 2 shop_item=gift", "inner_items.csv(3)", "one place in the shop")]
    [InlineData("money_batch_element 1 money_batch=1", "money_batch.csv(2)", "for_ads is 1")]
    [InlineData("money_batch_element -1", "money_batch.csv(3)", "holds no money")]
    [InlineData("shop_inner_items 2 index=8", "inner_items.csv(3)", "no other cell")]
    [InlineData("shop_items gift prefab_name=Wide", "shop_items.csv(8)", "Take Item or WideItem")]
    [InlineData("hud_state_element 24 ui_element=PURCHASE_COMPLETE", "hud_state_element.csv(25)", "without a purchase")]
    [InlineData("shop_item_timer 2 till_reset=0", "money_batch.csv(4)", "lock the free item")]
    [InlineData("conditions 2 object_id=2", "item_inapps.csv(5)", "stays for ever")]
    [InlineData("shop_inner_items 2 shop_item=coins_handful", "inner_items.csv(3)", "paid with an ad")]
    [InlineData("shop_inner_items 2 shop_item=no_ads", "inner_items.csv(3)", "shows no ads")]
    [InlineData("bonus_elements +90,starter,bonus,4,1,common,2", "inner_items.csv(6)", "gives tickets")]
    [InlineData("inapps no_ads appstore_id=starter", "inapps.csv(5)", "already")]
    [InlineData("inapps no_ads appstore_id=no_adverts", "inapps.csv(4): warning", "resources/TestStoreProducts.json")]
    [InlineData("resources/TestStoreProducts.json|\"$2.99\"|\"\"", "inapps.csv(3): warning", "shows no price")]
    [InlineData("ad_booster_cells 2 multiplier=2", "booster_cells.csv(3)", "by their multipliers")]
    [InlineData("bonus_elements 1 object=Coins", "bonus_elements.csv(2)", "Write the number")]
    [InlineData("bonus_elements 1 bag=1", "bonus_elements.csv(2)", "shuffle bags")]
    [InlineData("bonus_elements +90,starter,bonus,6,1,common,3", "bonus.csv(7)", "holds itself")]
    [InlineData("bonus_elements +90,starter,bonus,1,1,common,3; bonus_elements 6 weight=2", "bonus_elements.csv(7)", "beside a nested bonus")]
    [InlineData("condition_types has money object_type=", "condition_types.csv(2)", "object_type is empty")]
    [InlineData("conditions 1 condition_type=offer bought", "conditions.csv(2)", "never changes")]
    [InlineData("conditions 1 status=0; condition_types has money comparison_type_max=0", "conditions.csv(2)", "nothing is less than 0")]
    // Reports, settings, sounds
    [InlineData("exceptions 1 title=RUNTIME_ERROR; exceptions 2 title=CONTENT_CORRUPT_GRAPHICS", "exceptions.csv(2)", "under id 1")]
    [InlineData("exceptions 21 view_mode=2", "exceptions.csv(22)", "0 or 1")]
    [InlineData("exceptions 21 message_color=red", "exceptions.csv(22)", "hex digits")]
    [InlineData("exceptions 8 view_mode=1", "exceptions.csv(9)", "never ends")]
    [InlineData("exceptions 2 pass=3; exceptions 3 pass=2", "exceptions.csv(3)", "pass the report back")]
    [InlineData("settings AutoSaveInterval value=60", "settings.csv(2)", "Write 5.")]
    [InlineData("settings Money_CollectRange value=\"1,5\"", "settings.csv(6)", "as 15")]
    [InlineData("settings +ButtonSound,90,1", "settings.csv(", "already")]
    [InlineData("sound_groups_sounds -5", "sound_groups.csv(4)", "It has no sound")]
    [InlineData("sound_groups_sounds 2 sound=swallow_a", "groups_sounds.csv(3)", "already")]
    // Texts
    [InlineData("texts.csv|Quarn_Back,|Quarn_Bakc,", "texts.csv(", "asks for Quarn_Back, which is missing. Rename Quarn_Bakc")]
    [InlineData("texts.csv|,Назад|,", "texts.csv(", "Quarn_Back: ru is \"\"")]
    [InlineData("texts.csv|money.title.Ticket|money.title.3", "texts.csv(", "already")]
    [InlineData("texts.csv|money.title.Coins|money.title.Coin", "texts.csv(", "Did you mean \"money.title.Coins\"?")]
    [InlineData("exceptions 2 view_mode=1", "exceptions.csv(3)", "Add the key exceptions.message.2")]
    [InlineData("texts.csv|Груз %amount%|Груз %amont%", "texts.csv(", "the placeholders of the first language: %amount%")]
    [InlineData("texts.csv|,Назад|,<b>Назад", "texts.csv(", "Add </b>")]
    [InlineData("texts.csv|,Назад|,戻る", "texts.csv(", "the font has no \"戻\"")]
    [InlineData("texts.csv|,Назад|,file:///etc", "texts.csv(", "only web pages")]
    [InlineData("lang_settings +90,90,eo,Esperanto", "lang_settings.csv(", "eo: tech_title is \"eo\", needs a language that resources/LangIdMap.asset supports")]
    [InlineData("lang_settings +90,90,eo,Esperanto", "texts.csv(1)", "no column \"eo\"")]
    [InlineData("lang_settings -2", "lang_settings.csv(1)", "\"ru\"")]
    public void ABadValueIsNamedWhereItStands(string change, string place, string words)
    {
        string[] messages = [.. new ContentCopy().Change(change).Check().Select(problem => problem.ToString())];
        Assert.True(messages.Any(message => message.Contains(place) && message.Contains(words)), string.Join('\n', messages));
    }

    [Theory]
    [InlineData("tables/resources_to_spawn.csv|,|;", "resources_to_spawn.csv(1): error", "parted by \";\"")]
    [InlineData("tables/quarn_resource.csv|,|;", "quarn_resource.csv(1): error", "parted by \";\"")]
    [InlineData("resources_to_spawn 1 amount=8,5", "resources_to_spawn.csv(2): error", "decimal point")]
    [InlineData("resources_to_spawn 1 resource=mos_s", "resources_to_spawn.csv(2): error", "Did you mean \"moss_s\"?")]
    [InlineData("interactive_objects 202 id=201", "interactive_objects.csv(", "id is 201")]
    [InlineData("quarn_levels two_gates id=1", "quarn_levels.csv(3): error", "id is 1")]
    [InlineData("tables/resources_to_spawn.csv|amount|amuont", "resources_to_spawn.csv(1): error", "Did you mean \"amount\"?")]
    [InlineData("tables/quarn_resource.csv|key,|kye,", "quarn_resource.csv(1): error", "Did you mean \"key\"?")]
    [InlineData("interface/theme.json|F7F4FF|F7F4F", "theme.json(4): error", "is no colour")]
    [InlineData("resources/TestStoreProducts.json|},|}", "TestStoreProducts.json(5): error", "missing comma")]
    [InlineData("resources/LocalPatch.json||{\"money\": {\"1\" {}}}", "LocalPatch.json(1): error", "cannot be read")]
    public void ASourceThatCannotBeReadIsToldWithoutItsFollowUps(string change, string place, string words)
    {
        var content = new ContentCopy();
        if (change.Split('|') is [var file, ",", ";"])
            content[file] = content[file].Replace(',', ';');
        else
            content.Change(change);

        string[] messages = [.. Package.Make(content.Files).Problems.Sorted.Select(problem => problem.ToString())];

        Assert.True(messages is [var only] && only.Contains(place) && only.Contains(words), string.Join('\n', messages));
    }

    [Fact]
    public void ErrorsComeBeforeAdvice()
    {
        var problems = new ContentCopy().Change("nav_mesh_agent walker speed=2; settings AutoSaveInterval value=60").Check();
        Assert.Equal((false, true), (problems[0].IsAdvice, problems[^1].IsAdvice));
    }

    [Fact]
    public void TenMistakesInTenFilesGiveTenMessagesInOneRun()
    {
        (string Change, string File, string Value)[] mistakes =
        [
            ("effects/built.json|\"ring\"|\"rnig\"", "effects/built.json", "rnig"),
            ("icons/coin.svg|</svg>|</svq>", "icons/coin.svg", "svq"),
            ("levels/two_gates.json|\"thumper\"|\"tumper\"", "levels/two_gates.json", "tumper"),
            ("models/post.json|\"own\"|\"onw\"", "models/post.json", "onw"),
            ("release.json|\"deploy\": \"|\"deploy\": \"../", "release.json", "../"),
            ("interactive_objects 203 price=-5", "tables/interactive_objects.csv", "-5"),
            ("quarn_enemy_parameters 2 attack_delay=1,5", "tables/quarn_enemy_parameters.csv", "1,5"),
            ("quarn_enemy_spawner_settings 4 mob=lbo", "tables/quarn_enemy_spawner_settings.csv", "lbo"),
            ("quarn_quest_settings 22 complete_value=many", "tables/quarn_quest_settings.csv", "many"),
            ("texts.csv|Груз %amount%|Груз %ammount%", "texts.csv", "%ammount%"),
        ];
        var content = new ContentCopy().Change(string.Join("; ", mistakes.Select(mistake => mistake.Change)));

        var problems = Package.Make(content.Files).Problems.Sorted.OrderBy(problem => problem.File, StringComparer.Ordinal).ToArray();

        Assert.True(problems.Select(problem => problem.File).SequenceEqual(mistakes.Select(mistake => mistake.File)), string.Join('\n', problems.AsEnumerable()));
        Assert.All(mistakes.Zip(problems), pair =>
        {
            Assert.Contains(pair.First.Value, content.LineOf(pair.Second));
            Assert.Contains(pair.First.Value, pair.Second.Text);
        });
    }

    [Fact]
    public void ACopiedLevelIsAskedForWhatItLacksAndNoOtherIsBlamed()
    {
        var content = new ContentCopy().Change("quarn_levels +copy,90,50,0,0,copy,copy,-18,18,-22,22");
        content["levels/copy.json"] = content["levels/two_gates.json"].Replace("[13, 23]", "[13, 30]");

        string[] wanted = ["off the floor", "add it to tables/interactive_objects_group.csv", "no quest", "money GreenSphere", "money RedSphere"];
        var problems = Package.Make(content.Files).Problems.Sorted.OrderBy(problem => problem.File, StringComparer.Ordinal).ToArray();

        Assert.True(problems.Length == wanted.Length, string.Join('\n', problems.AsEnumerable()));
        Assert.All(wanted.Zip(problems), pair => Assert.Contains(pair.First, pair.Second.Text));
    }

    [Fact]
    public void NoRuleCountsOnAFileBeingThere()
    {
        foreach (string file in new ContentCopy().Files.Paths.Where(path => path.EndsWith(".csv") || path.EndsWith(".json")))
            new ContentCopy().Change("-" + file).Check();
    }
}
