/**
 * The names of the SVG icons by family. Each icon has two variants: `family_name`, and `dark_family_name` for dark
 * backgrounds.
 */
interface PictureFamilies {
  badges: 'brand_apple_app_store brand_google_play';
  business: 'anchor_point anchor_point_double anchor_point_rotated bundle business_service capacity cluster credit_card currency impact money risk service_play services shield_security support threats trigger trigger_fill vulnerability';
  chart: 'aggregate analytics average bar_chart bar_graph color_large color_large_dash color_large_fill color_medium color_medium_dash color_medium_fill color_small color_small_dash color_small_fill color_xsmall color_xsmall_dash color_xsmall_fill compliance dotted_area gauge_empty gauge_full gauge_half gauge_quarter gauge_three_quarter grid inherit legend_dash_2 legend_dash_4 legend_solid legend_solid_thick legend_solid_thin line_chart optimize pie_chart scorecard sunburst table table_add time trend_down trend_stable trend_unstable trend_up';
  compliance: '3_d_effects accessibility ad assist_listening braille connectivity css_3 device fireball html_5 multimedia offline_storage performance sematics sign tty volume_control wheelchair wheelchair_active';
  controls: '3_d actions add_circle announce archive attachment back_ten chapter_add chapter_next chapter_previous circle_pause circle_play clear clear_option clone closed_caption command compare copy cursor cut deliver deploy detach duplicate eject erase fast_forward forward_ten halt inspect install iteration launch lock multiple new new_window object_group object_ungroup package pause pause_fill pin play play_fill power print restart resume rewind scan search_advanced select send sort stop stop_fill subtract_circle tag test test_desktop text_wrap troubleshoot validate view volume volume_low volume_mute zoom_in zoom_out';
  core: 'add apps apps_fill caret_down caret_down_fill caret_up caret_up_fill chat chat_fill checkmark clock clock_fill close configure configure_fill console console_fill document download edit filter filter_fill flag flows flows_fill help help_fill home home_fill homeoption link_next link_previous more more_vertical next notification notification_fill previous refresh search search_reverse share share_option subtract trash update upload user user_fill';
  device: 'status_large_offline status_large_online status_medium_offline status_medium_online status_small_offline status_small_online';
  document: 'cloud config csv download excel image locked missing notes outlook pdf performance ppt rtf share sound store test text threat time transfer txt update upload user verified video windows word zip';
  emoji: 'color_cry color_goofy color_happy color_nervous color_sad color_smile color_suprised color_wink gremlin line_goofy line_happy line_nervous line_neutral line_sad line_smile line_suprised line_wink';
  floorplan: 'large_ap_deployed large_ap_fair large_ap_good large_ap_moved large_ap_poor large_ap_unconfirmed large_ap_unknown medium_ap_deployed medium_ap_fair medium_ap_good medium_ap_locked medium_ap_placement_cue medium_ap_poor medium_ap_unconfirmed medium_ap_unknown';
  form: 'actions add alert attachment calendar checkmark clock close copy cut double_chevron_left double_chevron_right down download edit filter folder good location lock next next_link no_override override overriding plug previous previous_link refresh reset_value schedule search subtract trash trigger_fill up update upload view view_hide';
  health: 'large_fair large_good large_poor large_unknown medium_fair medium_good medium_poor medium_unknown small_fair small_good small_poor small_unknown xsmall_fair xsmall_good xsmall_poor xsmall_unknown';
  illustrations: 'empty';
  location: 'aed atm attraction baby bar bike bus cafeteria car compass elevator escalaton globe house indicator local location location_config location_fill location_pin lounge map map_location navigate organization place plane reset restaurant restroom restroom_men restroom_women run shop spa steps steps_option street_view swim train vend waypoint yoga';
  logos: 'company favicon logo partner partners_first partners_second partners_third qr symbol';
  misc: 'achievement alert_settings anchor article basket briefcase brush bug cart clipboard clipboard_fill coat_check coffee cube cubes diamond drawer flag_fill gem gift gremlin grow ice_cream info info_fill java key license_option magic moon moon_fill music no_override override overriding paint robot script shield sun tape tape_option target ticket toast tree_option trophy';
  navigation: 'aid apps ascend bookmark bottom_corner caret_next caret_previous chat_option circle_left circle_right clip_content columns contact contract cycle dashboard descend directions down download drag expand folder folder_cycle folder_open gallery help history inbox install_option language layer link_bottom link_down link_top link_up list login logout menu network note notes overview pan projects resources return revert save selection settings_option shift side_panel sidebar split splits sync task tasks template tip tools tooltip top_corner transaction up upgrade upload';
  office: 'alarm book calendar calendar_option catalog catalog_option clock email image mail_option schedule schedule_new schedule_play schedules';
  platform: 'ai_assistant amazon android apple apple_pay archlinux belkin centos chrome cloudlinux debian docker dos dropbox dxc ebay edge fedora figma firefox freebsd gatsby golang google hadoop heroku horton internet_explorer java js linux mandriva microfocus mysql node norton onedrive opera oracle pied_piper raspberry reactjs redhat safari_option sco solaris suse swift turbolinux ubuntu vmware windows windows_legacy zscaler';
  port: 'status_alert_critical status_alert_info status_alert_major status_alert_minor status_alert_unknown status_medium_connected status_medium_disabled status_medium_not_connected status_medium_poor status_power_poe_off_schedule status_power_poe_on status_power_poe_on_schedule status_power_poe_powered status_selection_selected status_selection_unselected status_small_connected status_small_disabled status_small_not_connected status_small_poor status_speed_high status_speed_low status_state_disabled status_vlan_tagged status_vlan_untagged status_xsmall_connected status_xsmall_disabled status_xsmall_not_connected status_xsmall_poor';
  priority: 'high low normal unknown very_high very_low';
  severity: 'large_critical large_info large_major large_minor large_unknown medium_critical medium_info medium_major medium_minor medium_unknown small_critical small_info small_major small_minor small_unknown xsmall_critical xsmall_info xsmall_major xsmall_minor xsmall_unknown';
  site: 'status_medium_maintenance status_small_maintenance';
  social: 'amex apple_app_store bitcoin blog codepen codesandbox codesandbox_empty creative_commons discord dribbble facebook facebook_option github google_play google_plus google_wallet instagram lastfm linkedin linkedin_option mail mastercard medium paypal pinterest pocket product_hunt reddit skype slack snapchat spectrum square stack_overflow storybook stripe tictok tumblr twitter vimeo visa wechat weibo wordpress youtube zoom';
  sort: 'ascending descending unsorted';
  status: 'circle_alert circle_information circle_placeholder circle_question critical dislike dislike_fill emergency empty_circle favorite favorite_fill good in_progress info like like_fill manual placeholder secure star star_fill star_half unknown warning';
  technology: 'access_point airplay application application_group artificial_intelligence battery battery_empty battery_high battery_low battery_medium beacon blades_horz blades_vert bluetooth calculator camera cast cellular channel cli cloud cloud_computer cloud_download cloud_private cloud_public cloud_software cloud_transfer cloud_upload code connect cpu database desktop domain drive_cage fan fan_option finger_print firewall forward gamepad gateway host host_maintenance identity integration keyboard link machine_learning memory microphone monitor mouse network_bridge network_device network_drive network_switch network_switch_stack no_cloud nodes personal_computer phone phone_flip phone_horz phone_vert plug port_profile qr remote_desktop restrict rogue_device rss sans satellite sd server server_cluster servers share_option speaker storage switch system technology terminal tree unlink usb_key video virtual_machine virtual_storage vm_maintenance webcam wids wifi wifi_low wifi_medium wifi_none wired wireless_router';
  ui_controls: 'read_only_checkbox_checked read_only_checkbox_indeterminate read_only_checkbox_unchecked read_only_radio_selected read_only_radio_unselected read_write_checkbox_checked read_write_checkbox_indeterminate read_write_checkbox_unchecked read_write_radio_selected read_write_radio_unselected';
  user: 'add admin contact_info expert female group manager new police settings stakeholder worker';
}

type Words<Text, Found = never> = Text extends `${infer Word} ${infer Rest}` ? Words<Rest, Found | Word> : Found | Text;

type LightName = {
  [Family in keyof PictureFamilies]: `${Family}_${Words<PictureFamilies[Family]> & string}`;
}[keyof PictureFamilies];

export type SvgIconName = LightName | `dark_${LightName}`;

/** `SvgIconName.STATUS_GOOD` is 'status_good', and so on. The compiler checks that the name exists. */
export const SvgIconName = /* @__PURE__ */ new Proxy({}, { get: (_, member) => String(member).toLowerCase() }) as {
  readonly [Name in SvgIconName as Uppercase<Name>]: Name;
};

export type IconSize = 'xsmall' | 'small' | 'medium' | 'large';

type SizeMap = Readonly<Record<IconSize, SvgIconName>>;

function inAllSizes(family: 'health' | 'severity', level: string): SizeMap {
  const picture = (size: IconSize) => `${family}_${size}_${level}` as SvgIconName;
  return { xsmall: picture('xsmall'), small: picture('small'), medium: picture('medium'), large: picture('large') };
}

export const HealthIcons = {
  GOOD: inAllSizes('health', 'good'),
  FAIR: inAllSizes('health', 'fair'),
  POOR: inAllSizes('health', 'poor'),
  UNKNOWN: inAllSizes('health', 'unknown'),
};

/** The icons, chart colours and CSS classes for each level of quality. */
export const HealthStyles = {
  GOOD: { svgIconMap: HealthIcons.GOOD, color: '#46BD5B', colorClass: 'good' },
  FAIR: { svgIconMap: HealthIcons.FAIR, color: '#FFBB52', colorClass: 'fair' },
  POOR: { svgIconMap: HealthIcons.POOR, color: '#FF3649', colorClass: 'poor' },
};

export const SeverityIcons = {
  INFO: inAllSizes('severity', 'info'),
  MINOR: inAllSizes('severity', 'minor'),
  MAJOR: inAllSizes('severity', 'major'),
  CRITICAL: inAllSizes('severity', 'critical'),
  UNKNOWN: inAllSizes('severity', 'unknown'),
};
