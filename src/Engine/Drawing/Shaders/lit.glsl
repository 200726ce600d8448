// What is solid gets its light, mirror and fog at the vertices: a pixel only asks the shadow map, and mixes.
uniform mat4 uToShadow;
uniform vec3 uSun, uSky, uEquator, uGround;  // light colours
uniform vec3 uMirrorSky, uMirrorGround;      // the two colours that shiny things reflect

vec3 around(vec3 n) { return n.y > 0.0 ? mix(uEquator, uSky, n.y) : mix(uEquator, uGround, -n.y); }

vec3 throughFog(vec3 c, vec3 place, bool glow) {
    vec3 way = place - uCamera;
    float far = length(way), sun = pow(max(dot(way / far, uToSun), 0.0), 6.0);
    float share = min(uFogShape.z, 1.0 - exp(-max(far - uFogShape.y, 0.0) * uFogShape.x)) * (glow ? 0.55 : 1.0);
    return mix(c, mix(uFog, uFogSun, sun), share);
}

// Faces that the sun only grazes are asked for a little before them, or the map's steps would show on them as stripes.
vec3 shadowPlace(vec3 place, vec3 n) {
    float before = 0.05 + 0.3 * (1.0 - smoothstep(0.05, 0.45, dot(n, uToSun)));
    return (uToShadow * vec4(place + n * before, 1.0)).xyz * 0.5 + 0.5 - vec3(0.0, 0.0, 0.0006);
}
