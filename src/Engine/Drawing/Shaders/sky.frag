// For a sky with the sun or stars in view.
in vec3 vWay;                // from the eye
uniform mat4 uStars;
out vec4 oColour;
void main() {
    vec3 v = normalize(vWay), c = skyColour(v);
    c = mix(c, uDisc * 1.5, smoothstep(uSkyShape.y, uSkyShape.y + 0.0002, dot(v, uToSun)));
    vec3 place = mat3(uStars) * v * 90.0, star = fract(place) - 0.5;
    c += uSkyShape.z * step(0.985, fract(sin(dot(floor(place), vec3(12.9, 78.2, 37.7))) * 43758.5)) * smoothstep(0.28, 0.0, length(star)) * smoothstep(0.08, 0.4, max(v.y, 0.0));
    oColour = vec4(tone(c), 1.0);
}
