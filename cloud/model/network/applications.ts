import { ApiApplicationCategory } from '@common/wire/policies';
import type { Flow, Snapshot } from './snapshot';
import type { Client } from './network';

/** Names of applications by category. */
const APPLICATIONS: Partial<Record<ApiApplicationCategory, string[]>> = {
  [ApiApplicationCategory.Web]: ['Web browsing', 'Search'],
  [ApiApplicationCategory.Streaming]: ['Film streaming', 'Music streaming', 'Live television'],
  [ApiApplicationCategory.Productivity]: ['Office documents', 'Video meetings'],
  [ApiApplicationCategory.SocialNetwork]: ['Photo sharing', 'Short videos'],
  [ApiApplicationCategory.InstantMessagingAndEmail]: ['E-mail', 'Messages'],
  [ApiApplicationCategory.Utilities]: ['Software updates', 'Backup'],
  [ApiApplicationCategory.Unknown]: ['???'],
};

export interface CategoryUsage extends Flow {
  category: ApiApplicationCategory;
  client: Client;
}

/** Splits the client's traffic of the last 24 hours into categories. The parts add up to the total. */
export function categoriesOf(snapshot: Snapshot, client: Client): CategoryUsage[] {
  const { down, up } = snapshot.volumeOf(client);
  if (!down) return [];
  const categories =
    snapshot.network.hasAdvancedGateway || client.radio ? client.categories : [ApiApplicationCategory.Wired];
  let remaining = { down, up };
  return categories.map((category, index) => {
    const isLast = index === categories.length - 1;
    const part = isLast ? remaining : { down: Math.floor(remaining.down * 0.6), up: Math.floor(remaining.up * 0.6) };
    remaining = { down: remaining.down - part.down, up: remaining.up - part.up };
    return { category, client, ...part };
  });
}

export const usageOf = (snapshot: Snapshot) =>
  snapshot.network.clients.flatMap(client => categoriesOf(snapshot, client));

export function applicationsIn(
  category: ApiApplicationCategory,
  bytes: number,
): { applicationName: string; dataTransferredInBytes: number }[] {
  const names = APPLICATIONS[category] ?? [];
  return names.map((applicationName, index) => ({
    applicationName,
    dataTransferredInBytes: Math.round((bytes * (names.length - index)) / ((names.length * (names.length + 1)) / 2)),
  }));
}
