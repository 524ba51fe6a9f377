export const galleryRoutes = [];
